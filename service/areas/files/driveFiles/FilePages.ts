import type { Service } from '../../../ground/service';
import { ownerOf } from './checkShare';
import { Drawings } from './pages/Drawings';
import { OfficePages } from './pages/OfficePages';
import type { StoredFile } from './StoredFile';

const PICTURE = /^image\/(png|jpeg|gif|webp)$/;

/** A small file can hold a picture that fills the memory of everybody who is shown it. */
const MOST_PIXELS = 100_000_000;

/** What can be presented of files: pictures, and the pages of documents. */
export class FilePages {
  readonly #files: Service['files'];
  readonly #pictures;
  readonly #pdf;
  readonly #office: OfficePages;
  readonly #drawings = new Drawings();

  constructor({ files, workshop }: Pick<Service, 'files' | 'workshop'>) {
    this.#files = files;
    this.#pictures = workshop.pictures;
    this.#pdf = workshop.tools<typeof import('./pages/readPages')>(
      new URL('./pages/readPages.ts', import.meta.url),
    );
    this.#office = new OfficePages(workshop);
  }

  /** Looks at a file whose bytes have arrived. An office document is made into pages first, where a program for that is installed. */
  async prepare(file: StoredFile): Promise<Partial<StoredFile>> {
    const { mimetype, storage_key } = file;
    try {
      if (this.#office.canRead(storage_key)) return await this.#prepareOffice(file);
      if (mimetype === 'application/pdf') return await this.#measure(file, storage_key);
      if (!PICTURE.test(mimetype)) return { presentation_status: 'unsupported' };
      const preview_size = await this.#pictures(ownerOf(file), 'measure', this.#files.path(storage_key));
      if (preview_size.width * preview_size.height > MOST_PIXELS) return { presentation_status: 'failed' };
      return { presentation_status: 'ready', page_count: 1, preview_size };
    } catch {
      return { presentation_status: 'failed' };
    }
  }

  /** A picture, or a page of a document, counted from 0, with `longest` pixels on its longer side. */
  draw(file: StoredFile, page: number, longest: number): Promise<Uint8Array> {
    const path = this.#files.path(file.pages_key ?? file.storage_key);
    return this.#drawings.get(`${path}/${page}/${longest}`, () =>
      file.page_sizes
        ? this.#pdf(ownerOf(file), 'draw', path, page, longest)
        : this.#pictures(ownerOf(file), 'draw', path, longest),
    );
  }

  async #measure(file: StoredFile, key: string): Promise<Partial<StoredFile>> {
    const page_sizes = await this.#pdf(ownerOf(file), 'measure', this.#files.path(key));
    return {
      presentation_status: 'ready',
      page_sizes,
      page_count: page_sizes.length,
      preview_size: page_sizes[0]!,
    };
  }

  async #prepareOffice(file: StoredFile): Promise<Partial<StoredFile>> {
    const pages_key = this.#files.newKey('pages.pdf');
    try {
      await this.#office.convert(
        ownerOf(file),
        this.#files.path(file.storage_key),
        this.#files.path(pages_key),
      );
      return { ...(await this.#measure(file, pages_key)), pages_key };
    } catch (error) {
      await this.#files.delete(pages_key);
      throw error;
    }
  }
}
