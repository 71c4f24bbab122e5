import { sliceStore } from '@/core/slices';
import { chatFiles } from './chatFiles';

const wanted = new Set<number>();
let isReading = false;

/** Reads the files of a room. A slice answers one question at a time, so the rooms wait for each other. */
export async function fetchChatFiles(roomID: number): Promise<void> {
  wanted.add(roomID);
  if (isReading) return;
  isReading = true;
  for (const chat_room_id of wanted) {
    // Asked for again while it is read, the room comes once more.
    wanted.delete(chat_room_id);
    await sliceStore.dispatch(chatFiles.fetch({ chat_room_id }));
  }
  isReading = false;
}
