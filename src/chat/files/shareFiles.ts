import { dispatch } from '@/core/dispatcher';
import { sliceStore } from '@/core/slices';
import { fittingFiles } from '@/drive';
import { UnreadMessages } from '../messages/UnreadMessages';
import { chatFiles } from './chatFiles';

/** Where shared files go, and who shares them. */
export interface FilesPlace {
  readonly roomID: number;
  readonly personName: string | undefined;
  /** Only in meetings. */
  readonly participantId?: number | null | undefined;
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
  let files = chosen;
  /** Deletes files that were announced without our hearing of it, so that nobody waits for them. */
  const takeBack = () => {
    const carrier = UnreadMessages.getMessages(roomID).find(({ uuid }) => uuid === createParams.uuid);
    if (!carrier) return;
    const announced = chatFiles.where({ chat_message_id: Number(carrier.id) })(sliceStore.getState());
    void sliceStore.dispatch(chatFiles.delete(announced.map((file) => ({ id: file.id }))));
  };
  const again = { sendAgain: () => void send(), takeBack };
  const show = () => {
    const content = files.map(({ name }) => name).join(', ');
    dispatch({
      type: 'BEFORE_SEND_CHAT_MESSAGE',
      message: { id, content, chat_room_id: roomID, ...again },
      options: { roomID, currentPersonName: personName },
    });
  };
  async function send(): Promise<void> {
    show();
    files = await fittingFiles(files);
    if (files.length > 0) show();
    const { error } =
      files.length > 0 ? await sliceStore.dispatch(chatFiles.uploadFiles({ files, createParams })) : {};
    if (error) dispatch({ type: 'RECEIVE_CHAT_ERROR', message: { uuid: id } });
    else dispatch({ type: 'DISCARD_CHAT_MESSAGE', id, roomID });
  }
  await send();
}
