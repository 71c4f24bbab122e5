/** Connections come about within seconds. After this time the two sides don't find a way to each other. */
const PATIENCE_MS = 15_000;

interface Options {
  /** Signals get through. Without them no connection can come about, whatever the network between the two. */
  hasSignalling(): boolean;
  onChange(endpointId: string, isReachable: boolean): void;
}

/** Notices endpoints that can't be reached by media, and when they can again. */
export class Reachability {
  readonly #options: Options;
  readonly #timers = new Map<string, ReturnType<typeof setTimeout>>();
  readonly #unreachable = new Set<string>();

  constructor(options: Options) {
    this.#options = options;
  }

  /** Takes how the connection to an endpoint is now. */
  follow(endpointId: string, isConnected: boolean): void {
    if (isConnected) this.forget(endpointId);
    else if (!this.#timers.has(endpointId) && !this.#unreachable.has(endpointId)) this.#wait(endpointId);
  }

  /** Stops waiting for an endpoint: it is connected, or gone. */
  forget(endpointId: string): void {
    clearTimeout(this.#timers.get(endpointId));
    this.#timers.delete(endpointId);
    if (this.#unreachable.delete(endpointId)) this.#options.onChange(endpointId, true);
  }

  stop(): void {
    for (const timer of this.#timers.values()) clearTimeout(timer);
    this.#timers.clear();
    this.#unreachable.clear();
  }

  #wait(endpointId: string): void {
    const judge = () => {
      if (!this.#options.hasSignalling()) return this.#wait(endpointId);
      this.#timers.delete(endpointId);
      this.#unreachable.add(endpointId);
      this.#options.onChange(endpointId, false);
    };
    this.#timers.set(endpointId, setTimeout(judge, PATIENCE_MS));
  }
}
