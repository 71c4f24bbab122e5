import type { Point } from './boards';

/** A point of the tail that follows a pointer lives this long. */
const TAIL_MS = 100;
/** A line that was drawn with the button held stays whole, then falls into dots that shrink to nothing. */
const WHOLE_MS = 500;
const STEP_MS = 200;
export const DECAY_STEPS = 5;
/** A line that is held for minutes loses its beginning: everybody draws all of it in each frame. */
const MOST_POINTS = 2_000;
/** Tails of a pointer that went. */
const GONE_MS = 100;

export interface LaserSession {
  readonly participantId: number;
  readonly colour: string;
  readonly width: number;
  /** "tail" while the pointer only hovers, "stroke" while the button is held. */
  readonly style: 'tail' | 'stroke';
  /** Newest first. */
  readonly points: readonly Point[];
  /** 0 while it is whole. */
  readonly decayStep: number;
}

interface Session {
  readonly participantId: number;
  readonly colour: string;
  readonly width: number;
  readonly style: LaserSession['style'];
  readonly points: { readonly x: number; readonly y: number; readonly at: number }[];
  endedAt?: number;
}

interface Look {
  readonly colour: string;
  readonly width: number;
}

/**
 * Who points where, by board. Pointers are seen and forgotten: each is worked out from the time at which somebody looks,
 * so that thirty movements a second from everybody need no timers.
 */
export class LaserPointers {
  readonly #boards = new Map<string, Session[]>();
  readonly #now: () => number;

  constructor(now = () => performance.now()) {
    this.#now = now;
  }

  begin(board: string, participantId: number, style: LaserSession['style'], { colour, width }: Look): void {
    this.end(board, participantId);
    const sessions = this.#boards.get(board) ?? [];
    this.#boards.set(board, sessions);
    sessions.push({ participantId, colour, width, style, points: [] });
  }

  /** Says whether there is anything to see. */
  move(board: string, participantId: number, { x, y }: Point): boolean {
    const session = this.#current(board, participantId);
    session?.points.unshift({ x, y, at: this.#now() });
    if (session?.style === 'tail') this.#shorten(session);
    else if (session && session.points.length > MOST_POINTS) session.points.pop();
    return session !== undefined;
  }

  end(board: string, participantId: number): void {
    const session = this.#current(board, participantId);
    if (session) session.endedAt = this.#now();
  }

  /** What is to be seen now; an empty list when nothing moves any more. */
  getAllSessions(board: string): readonly LaserSession[] {
    const held = this.#boards.get(board);
    if (!held) return [];
    const now = this.#now();
    const alive = held.filter(({ style, endedAt }) => {
      if (endedAt === undefined) return true;
      return now - endedAt < (style === 'tail' ? GONE_MS : WHOLE_MS + STEP_MS * DECAY_STEPS);
    });
    if (alive.length > 0) this.#boards.set(board, alive);
    else this.#boards.delete(board);
    return alive
      .filter(({ points }) => points.length > 0)
      .map((session) => {
        if (session.style === 'tail') this.#shorten(session);
        const { participantId, colour, width, style, points, endedAt } = session;
        const since = endedAt === undefined || style === 'tail' ? 0 : now - endedAt;
        const decayStep = since < WHOLE_MS ? 0 : 1 + Math.floor((since - WHOLE_MS) / STEP_MS);
        return { participantId, colour, width, style, points, decayStep };
      });
  }

  #current(board: string, participantId: number): Session | undefined {
    return this.#boards
      .get(board)
      ?.find((one) => one.participantId === participantId && one.endedAt === undefined);
  }

  /** The newest point stays: it is where the pointer rests. */
  #shorten({ points }: Session): void {
    const oldest = this.#now() - TAIL_MS;
    while (points.length > 1 && points.at(-1)!.at < oldest) points.pop();
  }
}
