import type { Workshop } from '../../../../ground/workshop/Workshop';

/** How many bytes of drawn pages are kept. */
const MOST_KEPT = 64 * 1024 * 1024;

/** The pages of PDF files as pictures. `person` is who has to answer for the file. */
export class PdfPages {
  readonly #read;
  /** Drawn pages; those that were asked for last stand last. */
  readonly #drawn = new Map<string, Uint8Array>();
  readonly #drawing = new Map<string, Promise<Uint8Array>>();
  #kept = 0;

  constructor(workshop: Workshop) {
    this.#read = workshop.tools<typeof import('./readPages')>(new URL('./readPages.ts', import.meta.url));
  }

  /** The size of every page, in points. Fails for what is no readable PDF. */
  measure = (person: string, path: string) => this.#read(person, 'measure', path);

  /** A page, counted from 0, as a picture whose longer side has `longest` pixels. */
  async draw(person: string, path: string, page: number, longest: number): Promise<Uint8Array> {
    const name = `${path}/${page}/${longest}`;
    const held = this.#drawn.get(name);
    if (held) {
      this.#drawn.delete(name);
      this.#drawn.set(name, held);
      return held;
    }
    let drawing = this.#drawing.get(name);
    if (!drawing) {
      drawing = this.#read(person, 'draw', path, page, longest).finally(() => this.#drawing.delete(name));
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
