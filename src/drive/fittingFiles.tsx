import { formatBytes } from '@/ui/formats/files';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { uploadLimit } from './uploadLimit';

/** Names those that are empty or too large at once, and leaves them out. */
export async function fittingFiles(files: readonly File[]): Promise<readonly File[]> {
  const limit = await uploadLimit();
  for (const { name, size } of files)
    if (size > limit)
      Toasts.error(<Text id="chat.file_too_large" values={{ name, limit: formatBytes(limit, 0) }} />);
  for (const { name, size } of files)
    if (size === 0) Toasts.error(<Text id="chat.file_empty" values={{ name }} />);
  return files.filter(({ size }) => size > 0 && size <= limit);
}
