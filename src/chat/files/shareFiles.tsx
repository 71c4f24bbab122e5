import { sliceStore } from '@/core/slices';
import { uploadLimit } from '@/drive';
import { formatBytes } from '@/ui/formats/files';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { chatFiles } from './chatFiles';

/** Where shared files go, and who shares them in a meeting. */
export interface FilesPlace {
  readonly roomID: number;
  readonly participantId?: number | null | undefined;
}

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

/** Sends files to a chat room. */
export async function shareFiles(
  files: readonly File[],
  { roomID, participantId }: FilesPlace,
): Promise<void> {
  const fitting = await fittingFiles(files);
  if (fitting.length === 0) return;
  const createParams = { content_library: false, participant_id: participantId, chat_room_id: roomID };
  await sliceStore.dispatch(chatFiles.uploadFiles({ files: fitting, createParams }));
}
