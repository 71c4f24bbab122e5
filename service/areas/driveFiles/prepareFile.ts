import { imageSize } from 'image-size';
import type { Service } from '../../ground/service';
import type { StoredFile } from './StoredFile';

const PICTURE = /^image\/(png|jpeg|gif|webp)$/;

/** Looks at a file whose bytes have arrived. Pictures can be presented at once; nothing here draws documents. */
export async function prepareFile({ files }: Pick<Service, 'files'>, file: StoredFile): Promise<void> {
  file.size = files.size(file.storage_key) ?? null;
  file.presentation_status = 'unsupported';
  if (!PICTURE.test(file.mimetype)) return;
  try {
    const { width, height, orientation = 1 } = imageSize(await files.read(file.storage_key));
    // From 5 on the camera was held upright.
    const preview_size = orientation < 5 ? { width, height } : { width: height, height: width };
    Object.assign(file, { presentation_status: 'ready', page_count: 1, preview_size });
  } catch {
    file.presentation_status = 'failed';
  }
}
