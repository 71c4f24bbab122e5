import { imageSize } from 'image-size';
import type { Service } from '../../../ground/service';
import type { OfficePages } from './pages/OfficePages';
import type { PdfPages } from './pages/PdfPages';
import type { StoredFile } from './StoredFile';

const PICTURE = /^image\/(png|jpeg|gif|webp)$/;

/** A small file can hold a picture that fills the memory of everybody who is shown it. */
const MOST_PIXELS = 100_000_000;

type Prepared = Pick<StoredFile, 'page_count' | 'preview_size' | 'page_sizes'>;

async function measure(
  files: Service['files'],
  pages: PdfPages,
  key: string,
  isPdf: boolean,
): Promise<Prepared> {
  if (isPdf) {
    const page_sizes = await pages.measure(files.path(key));
    return { page_sizes, page_count: page_sizes.length, preview_size: page_sizes[0]! };
  }
  const { width, height, orientation = 1 } = imageSize(await files.read(key));
  if (width * height > MOST_PIXELS) throw new Error('The picture is too large.');
  // From 5 on the camera was held upright.
  return {
    page_count: 1,
    preview_size: orientation < 5 ? { width, height } : { width: height, height: width },
  };
}

/**
 * Looks at a file whose bytes have arrived. Pictures and PDF documents can be presented, as pages. Office documents still
 * have to be made into some: that takes longer, and is done by `prepareOffice`.
 */
export async function prepareFile(
  { files }: Pick<Service, 'files'>,
  pages: PdfPages,
  office: OfficePages,
  { mimetype, storage_key }: StoredFile,
): Promise<Partial<StoredFile>> {
  const isPdf = mimetype === 'application/pdf';
  const size = files.size(storage_key) ?? null;
  if (office.canRead(storage_key)) return { size, presentation_status: 'processing' };
  if (!isPdf && !PICTURE.test(mimetype)) return { size, presentation_status: 'unsupported' };
  try {
    const prepared = await measure(files, pages, storage_key, isPdf);
    return { ...prepared, size, presentation_status: 'ready' };
  } catch {
    return { size, presentation_status: 'failed' };
  }
}

/** Makes the pages of an office document, where a program for that is installed. */
export async function prepareOffice(
  { files }: Pick<Service, 'files'>,
  pages: PdfPages,
  office: OfficePages,
  { storage_key }: StoredFile,
): Promise<Partial<StoredFile>> {
  if (!office.canRead(storage_key)) return { presentation_status: 'unsupported' };
  const pages_key = files.newKey('pages.pdf');
  try {
    await office.convert(files.path(storage_key), files.path(pages_key));
    return { ...(await measure(files, pages, pages_key, true)), pages_key, presentation_status: 'ready' };
  } catch {
    await files.delete(pages_key);
    return { presentation_status: 'failed' };
  }
}
