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

/** Sends files to a chat room. Those that are empty or too large are named at once, and the others go. */
export async function shareFiles(
  files: readonly File[],
  { roomID, participantId }: FilesPlace,
): Promise<void> {
  const limit = await uploadLimit();
  for (const { name, size } of files)
    if (size > limit)
      Toasts.error(<Text id="chat.file_too_large" values={{ name, limit: formatBytes(limit, 0) }} />);
  for (const { name, size } of files)
    if (size === 0) Toasts.error(<Text id="chat.file_empty" values={{ name }} />);
  const fitting = files.filter(({ size }) => size > 0 && size <= limit);
  if (fitting.length === 0) return;
  const createParams = { content_library: false, participant_id: participantId, chat_room_id: roomID };
  await sliceStore.dispatch(chatFiles.uploadFiles({ files: fitting, createParams }));
}
