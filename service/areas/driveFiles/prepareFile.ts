import { imageSize } from 'image-size';
import type { Service } from '../../ground/service';
import type { PdfPages } from './pages/PdfPages';
import type { StoredFile } from './StoredFile';

const PICTURE = /^image\/(png|jpeg|gif|webp)$/;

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
  // From 5 on the camera was held upright.
  return {
    page_count: 1,
    preview_size: orientation < 5 ? { width, height } : { width: height, height: width },
  };
}

/** Looks at a file whose bytes have arrived. Pictures and PDF documents can be presented, as pages. */
export async function prepareFile(
  { files }: Pick<Service, 'files'>,
  pages: PdfPages,
  file: StoredFile,
): Promise<void> {
  const { mimetype, storage_key } = file;
  const isPdf = mimetype === 'application/pdf';
  if (!isPdf && !PICTURE.test(mimetype)) file.presentation_status = 'unsupported';
  else
    try {
      Object.assign(file, await measure(files, pages, storage_key, isPdf), { presentation_status: 'ready' });
    } catch {
      file.presentation_status = 'failed';
    }
  // last: a file without a size is looked at again when the service ended meanwhile
  file.size = files.size(storage_key) ?? null;
}
