// biome-ignore lint/suspicious/noExplicitAny: the types of the events stand in velmora.d.ts
type Listener = (data: any) => void;
interface Heard {
  readonly listener: Listener;
  readonly isOnce: boolean;
}

/** Listeners by event name; each call answers the emitter, so that calls can follow one another. */
export class Emitter {
  readonly #listeners = new Map<string, readonly Heard[]>();

  on(name: string, listener: Listener): this {
    return this.#add(name, { listener, isOnce: false });
  }

  once(name: string, listener: Listener): this {
    return this.#add(name, { listener, isOnce: true });
  }

  off(name: string, listener: Listener): this {
    return this.#keep(name, (heard) => heard.listener !== listener);
  }

  removeAllListeners(name: string): this {
    this.#listeners.delete(name);
    return this;
  }

  emit(name: string, data?: unknown): boolean {
    const held = this.#listeners.get(name) ?? [];
    for (const heard of held) {
      if (heard.isOnce) this.#keep(name, (other) => other !== heard);
      heard.listener(data);
    }
    return held.length > 0;
  }

  #add(name: string, heard: Heard): this {
    this.#listeners.set(name, [...(this.#listeners.get(name) ?? []), heard]);
    return this;
  }

  #keep(name: string, isKept: (heard: Heard) => boolean): this {
    this.#listeners.set(name, (this.#listeners.get(name) ?? []).filter(isKept));
    return this;
  }
}
