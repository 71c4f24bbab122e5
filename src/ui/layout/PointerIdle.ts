interface Point {
  readonly x: number;
  readonly y: number;
}

interface Events {
  /** The pointer was really moved. */
  onMove(): void;
  /** Called when nothing has been moved or pressed for a while. */
  onIdle(): void;
  /** Whether something that would go is about to be used: a menu is open, say. */
  isInUse?(): boolean;
}

interface Patience {
  /** Milliseconds without a movement. */
  timeout?: number;
  /** In pixels; less is a table that somebody bumped into. */
  minMoveDistance?: number;
  /** The least time between two looks at the pointer, in milliseconds. */
  throttle?: number;
}

const LOOKS_AGAIN_MS = 250;

/** Tells a pointer that somebody moves from one that lies still. */
export class PointerIdle {
  readonly #events: Events;
  readonly #patience: Required<Patience>;
  readonly #now: () => number;
  #last: Point | undefined;
  #sampledAt = Number.NEGATIVE_INFINITY;
  #touchedAt = Number.NEGATIVE_INFINITY;
  #isTouching = false;
  #locks = 0;
  #timer: ReturnType<typeof setTimeout> | undefined;

  constructor(
    events: Events,
    { timeout = 2500, minMoveDistance = 10, throttle = 200 }: Patience = {},
    now = () => performance.now(),
  ) {
    this.#events = events;
    this.#patience = { timeout, minMoveDistance, throttle };
    this.#now = now;
  }

  move({ x, y }: Point): void {
    const now = this.#now();
    const { throttle, minMoveDistance } = this.#patience;
    if (this.#isTouching || now - Math.max(this.#touchedAt, this.#sampledAt) < throttle) return;
    this.#sampledAt = now;
    const last = this.#last;
    this.#last = { x, y };
    if (!last || Math.hypot(x - last.x, y - last.y) < minMoveDistance) return;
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
      if (this.#events.isInUse?.()) this.#awaitEndOfUse();
      else this.#events.onIdle();
    }, this.#patience.timeout);
  };

  /** Whoever has just closed a menu gets as much time as after a movement. */
  #awaitEndOfUse(): void {
    this.#timer = setTimeout(() => {
      if (this.#events.isInUse?.()) this.#awaitEndOfUse();
      else this.restart();
    }, LOOKS_AGAIN_MS);
  }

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
