const WAIT_MS = 50;

interface Pending {
  timer: ReturnType<typeof setTimeout>;
  /** Everybody who waits for it. */
  askers: Set<object>;
}

/**
 * Collects what is asked of each month within a moment into one request. Whoever asked can take it back; the
 * request is dropped when nobody is left who wants it.
 */
export class MonthRequests<P> {
  readonly #pending = new Map<number, Pending>();
  readonly #send: (monthIndex: number, params: P) => void;

  constructor(send: (monthIndex: number, params: P) => void) {
    this.#send = send;
  }

  ask(monthIndex: number, params: P): () => void {
    const before = this.#pending.get(monthIndex);
    clearTimeout(before?.timer);
    const askers = before?.askers ?? new Set();
    const asker = {};
    askers.add(asker);
    const timer = setTimeout(() => {
      this.#pending.delete(monthIndex);
      this.#send(monthIndex, params);
    }, WAIT_MS);
    const pending: Pending = { timer, askers };
    this.#pending.set(monthIndex, pending);
    return () => {
      askers.delete(asker);
      const current = this.#pending.get(monthIndex);
      if (askers.size > 0 || current?.askers !== askers) return;
      clearTimeout(current.timer);
      this.#pending.delete(monthIndex);
    };
  }
}
