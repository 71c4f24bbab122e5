import { OpenPdf, type Question } from './OpenPdf';

export interface PageSize {
  readonly width: number;
  readonly height: number;
}

const MOST_OPEN = 3;
/** How many bytes of drawn pages are kept. */
const MOST_KEPT = 64 * 1024 * 1024;

/** Turns the pages of PDF files into pictures, one after the other. */
export class PdfPages {
  readonly #open = new Map<string, OpenPdf>();
  /** Drawn pages; those that were asked for last stand last. */
  readonly #drawn = new Map<string, Uint8Array>();
  readonly #drawing = new Map<string, Promise<Uint8Array>>();
  #kept = 0;
  #last: Promise<unknown> = Promise.resolve();

  /** The size of every page, in points. Fails for what is no readable PDF. */
  measure = (path: string) => this.#ask<PageSize[]>(path, {});

  /** A page, counted from 0, as a picture whose longer side has `longest` pixels. */
  async draw(path: string, page: number, longest: number): Promise<Uint8Array> {
    const name = `${path}/${page}/${longest}`;
    const held = this.#drawn.get(name);
    if (held) {
      this.#drawn.delete(name);
      this.#drawn.set(name, held);
      return held;
    }
    let drawing = this.#drawing.get(name);
    if (!drawing) {
      drawing = this.#ask<Uint8Array>(path, { page, longest }).finally(() => this.#drawing.delete(name));
      this.#drawing.set(name, drawing);
      this.#keep(name, await drawing);
    }
    return drawing;
  }

  close(): void {
    for (const pdf of this.#open.values()) pdf.close();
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

  #ask<Answer>(path: string, question: Question): Promise<Answer> {
    const work = this.#last.then(() => this.#opened(path).ask<Answer>(question));
    this.#last = work.catch(() => undefined);
    return work;
  }

  #opened(path: string): OpenPdf {
    const held = this.#open.get(path);
    if (held) return held;
    const [oldest] = this.#open.values();
    if (this.#open.size >= MOST_OPEN) oldest?.close();
    const pdf = new OpenPdf(path, () => {
      if (this.#open.get(path) === pdf) this.#open.delete(path);
    });
    this.#open.set(path, pdf);
    return pdf;
  }
}
