import { CALL_CONTROLS_IDLE_MS } from '@/core/constants';

interface Point {
  readonly x: number;
  readonly y: number;
}

interface Events {
  /** The pointer was really moved. */
  onMove(): void;
  /** Nobody has moved or pressed anything for a while. */
  onIdle(): void;
  /** Somebody is about to use what would go: a menu is open, say. */
  isInUse(): boolean;
}

const SAMPLE_MS = 200;
/** Less is a table that somebody bumped into. */
const MOVE_DISTANCE = 20;

/** Tells a pointer that somebody moves from one that lies still. */
export class PointerIdle {
  readonly #events: Events;
  readonly #now: () => number;
  #last: Point | undefined;
  #sampledAt = Number.NEGATIVE_INFINITY;
  #touchedAt = Number.NEGATIVE_INFINITY;
  #isTouching = false;
  #locks = 0;
  #timer: ReturnType<typeof setTimeout> | undefined;

  constructor(events: Events, now = () => performance.now()) {
    this.#events = events;
    this.#now = now;
  }

  move({ x, y }: Point): void {
    const now = this.#now();
    if (this.#isTouching || now - this.#touchedAt < SAMPLE_MS || now - this.#sampledAt < SAMPLE_MS) return;
    this.#sampledAt = now;
    const last = this.#last;
    this.#last = { x, y };
    if (!last || Math.hypot(x - last.x, y - last.y) < MOVE_DISTANCE) return;
    this.#events.onMove();
    this.restart();
  }

  touch(isTouching: boolean): void {
    this.#isTouching = isTouching;
    this.#touchedAt = this.#now();
  }

  restart = (): void => {
    clearTimeout(this.#timer);
    if (this.#locks > 0) return;
    this.#timer = setTimeout(() => {
      if (this.#events.isInUse()) this.restart();
      else this.#events.onIdle();
    }, CALL_CONTROLS_IDLE_MS);
  };

  /** While the pointer rests on something that is looked at, nothing goes. */
  hold = (): void => {
    this.#locks += 1;
    clearTimeout(this.#timer);
  };
  release = (): void => {
    this.#locks = Math.max(0, this.#locks - 1);
    this.restart();
  };

  end(): void {
    clearTimeout(this.#timer);
  }
}
