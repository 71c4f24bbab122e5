/** The arguments of each event, by its name. */
export type EventMap = object;

export type Arguments<E, K extends keyof E> = E[K] extends readonly unknown[] ? E[K] : never;
export type Listener<E, K extends keyof E> = (...args: Arguments<E, K>) => void;

/** Listeners by event name. A listener that is removed while an event is under way is not called any more. */
export class Emitter<E extends EventMap> {
  /** For the compiler alone: lets `useStore` find the events of an emitter. */
  declare readonly eventMap: E;
  readonly #listeners = new Map<keyof E, Set<unknown>>();

  on<K extends keyof E>(event: K, listener: Listener<E, K>): this {
    const held = this.#listeners.get(event);
    if (held) held.add(listener);
    else this.#listeners.set(event, new Set([listener]));
    return this;
  }

  off<K extends keyof E>(event: K, listener: Listener<E, K>): this {
    this.#listeners.get(event)?.delete(listener);
    return this;
  }

  once<K extends keyof E>(event: K, listener: Listener<E, K>): this {
    const first = ((...args: Arguments<E, K>) => {
      this.off(event, first);
      listener(...args);
    }) as Listener<E, K>;
    return this.on(event, first);
  }

  /** Adds a listener and gives the function that removes it, so that its end is registered in the same line. */
  listen<K extends keyof E>(event: K, listener: Listener<E, K>): () => void {
    this.on(event, listener);
    return () => void this.off(event, listener);
  }

  /** Whether anybody listens. */
  isHeard(event: keyof E): boolean {
    return Boolean(this.#listeners.get(event)?.size);
  }

  emit<K extends keyof E>(event: K, ...args: Arguments<E, K>): void {
    const held = this.#listeners.get(event);
    if (!held) return;
    for (const listener of [...held]) if (held.has(listener)) (listener as Listener<E, K>)(...args);
  }
}
