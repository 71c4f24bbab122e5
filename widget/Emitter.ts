// biome-ignore lint/suspicious/noExplicitAny: the types of the events stand in velmora.d.ts
type Listener = (data: any) => void;

/** Listeners by event name; each call answers the emitter, so that calls can follow one another. */
export class Emitter {
  readonly #listeners = new Map<string, Set<Listener>>();

  on(name: string, listener: Listener): this {
    const held = this.#listeners.get(name) ?? new Set();
    this.#listeners.set(name, held.add(listener));
    return this;
  }

  once(name: string, listener: Listener): this {
    const first: Listener = (data) => {
      this.off(name, first);
      listener(data);
    };
    return this.on(name, first);
  }

  off(name: string, listener: Listener): this {
    this.#listeners.get(name)?.delete(listener);
    return this;
  }

  removeAllListeners(name: string): this {
    this.#listeners.delete(name);
    return this;
  }

  emit(name: string, data?: unknown): boolean {
    const held = [...(this.#listeners.get(name) ?? [])];
    for (const listener of held) listener(data);
    return held.length > 0;
  }
}
