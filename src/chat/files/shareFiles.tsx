import { dispatch } from '@/core/dispatcher';
import { sliceStore } from '@/core/slices';
import { uploadLimit } from '@/drive';
import { formatBytes } from '@/ui/formats/files';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { chatFiles } from './chatFiles';

/** Where shared files go, and who shares them. */
export interface FilesPlace {
  readonly roomID: number;
  readonly personName: string | undefined;
  /** Only in meetings. */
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

/**
 * Sends files to a chat room. Until the service has taken them they stand there as a message on its way; when it hasn't,
 * they stay, for another try.
 */
export async function shareFiles(
  chosen: readonly File[],
  { roomID, personName, participantId }: FilesPlace,
): Promise<void> {
  const id = crypto.randomUUID();
  const createParams = {
    content_library: false,
    participant_id: participantId,
    chat_room_id: roomID,
    // The same each time. It isn't the `id`: a message that arrived without our hearing of it has none of the bytes yet.
    uuid: crypto.randomUUID(),
  };
  const content = chosen.map(({ name }) => name).join(', ');
  const message = { id, content, chat_room_id: roomID, sendAgain: () => void send() };
  async function send(): Promise<void> {
    dispatch({
      type: 'BEFORE_SEND_CHAT_MESSAGE',
      message,
      options: { roomID, currentPersonName: personName },
    });
    const files = await fittingFiles(chosen);
    const { error } =
      files.length > 0 ? await sliceStore.dispatch(chatFiles.uploadFiles({ files, createParams })) : {};
    if (error) dispatch({ type: 'RECEIVE_CHAT_ERROR', message: { uuid: id } });
    else dispatch({ type: 'DISCARD_CHAT_MESSAGE', id, roomID });
  }
  await send();
}
