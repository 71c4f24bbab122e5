import { sliceStore } from '@/core/slices';
import type { DriveFileRecord } from '@/drive';
import { ChatServerActions } from '../actions/ChatServerActions';
import { ChatMessageType } from '../messages/ChatMessage';
import { UnreadMessages } from '../messages/UnreadMessages';
import { chatFiles } from './chatFiles';

const wanted = new Set<number>();
let isReading = false;

/** Reads the files of a room. A slice answers one question at a time, so the rooms wait for each other. */
export async function fetchChatFiles(roomID: number): Promise<void> {
  wanted.add(roomID);
  if (isReading) return;
  isReading = true;
  for (const chat_room_id of wanted) {
    // A room that is requested during its own read is read again.
    wanted.delete(chat_room_id);
    await readRoom(chat_room_id);
  }
  isReading = false;
}

async function readRoom(chat_room_id: number): Promise<void> {
  const ofRoom = () => chatFiles.where({ chat_room_id })(sliceStore.getState());
  const before = ofRoom();
  const outcome = await sliceStore.dispatch(chatFiles.fetch({ chat_room_id }));
  // One page of many says nothing of the files that aren't on it.
  if (!Array.isArray(outcome?.data)) return;
  // What was held and isn't there any more was taken back while nobody could tell us.
  const there = new Set((outcome.data as DriveFileRecord[]).map(({ id }) => id));
  const gone = before.filter(({ id }) => !there.has(id));
  for (const file of gone) sliceStore.dispatch(chatFiles.deleteRecord(file));
  const carrying = new Set(ofRoom().map(({ chat_message_id }) => chat_message_id));
  for (const { chat_message_id: id } of gone)
    if (id && !carrying.has(id) && isOnlyFiles(chat_room_id, id)) ChatServerActions.receiveChatDelete(id);
}

const isOnlyFiles = (roomID: number, messageId: number) =>
  UnreadMessages.getMessage(roomID, messageId)?.message_type === ChatMessageType.DRIVE_FILES_SHARED;
