/** How many bytes of drawn pages are kept. */
const MOST_KEPT = 64 * 1024 * 1024;

/** Pages that were drawn, by name: many people ask for the same one. */
export class Drawings {
  /** The drawn pages by name; the one that was asked for last stands last. */
  readonly #drawn = new Map<string, Uint8Array>();
  readonly #drawing = new Map<string, Promise<Uint8Array>>();
  #kept = 0;

  async get(name: string, draw: () => Promise<Uint8Array>): Promise<Uint8Array> {
    const held = this.#drawn.get(name);
    if (held) {
      this.#drawn.delete(name);
      this.#drawn.set(name, held);
      return held;
    }
    let drawing = this.#drawing.get(name);
    if (!drawing) {
      drawing = draw().finally(() => this.#drawing.delete(name));
      this.#drawing.set(name, drawing);
      this.#keep(name, await drawing);
    }
    return drawing;
  }

  #keep(name: string, picture: Uint8Array): void {
    this.#drawn.set(name, picture);
    this.#kept += picture.length;
    for (const [oldest, { length }] of this.#drawn) {
      if (this.#kept <= MOST_KEPT) return;
      this.#drawn.delete(oldest);
      this.#kept -= length;
    }
  }
}
