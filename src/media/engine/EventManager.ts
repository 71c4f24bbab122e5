type Listener = (...args: never[]) => void;
/** Handlers by event name. Names that begin with "__" are notes of the owner, never attached. */
export type Listeners = Readonly<Record<string, Listener | undefined>>;

type AnyEmitter = { on(event: never, listener: never): unknown; off(event: never, listener: never): unknown };
export type EventSource = EventTarget | AnyEmitter;

const isNote = (name: string) => name.startsWith('__');

/** Listeners on one source that end together. */
export class EventManager {
  #source: EventSource | undefined;
  readonly #listeners = new Map<string, Listener>();

  constructor(source: EventSource, listeners?: Listeners) {
    this.#source = source;
    if (listeners) this.addListeners(listeners);
  }

  /** Takes the entries up to the first one without a handler. */
  addListeners(listeners: Listeners): void {
    for (const [name, listener] of Object.entries(listeners)) {
      if (!listener) return;
      this.#listeners.set(name, listener);
      if (!isNote(name)) this.#attach(name, listener);
    }
  }

  /** Without names: all, and the note "__cleanup" is called first. */
  removeListeners(names?: readonly string[]): void {
    if (!names) this.#listeners.get('__cleanup')?.();
    for (const name of names ?? [...this.#listeners.keys()]) {
      const listener = this.#listeners.get(name);
      this.#listeners.delete(name);
      if (listener && !isNote(name)) this.#detach(name, listener);
    }
  }

  cleanup(): void {
    if (!this.#source) return;
    this.removeListeners();
    this.#source = undefined;
  }

  #attach(name: string, listener: Listener): void {
    const source = this.#source;
    if (!source) return;
    if ('addEventListener' in source) source.addEventListener(name, listener as unknown as EventListener);
    else source.on(name as never, listener as never);
  }

  #detach(name: string, listener: Listener): void {
    const source = this.#source;
    if (!source) return;
    if ('removeEventListener' in source)
      source.removeEventListener(name, listener as unknown as EventListener);
    else source.off(name as never, listener as never);
  }
}
