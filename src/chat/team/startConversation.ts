/*
 * Gets a private chat from the service and opens it, if the viewer hasn't moved on.
 */
import { ChatRoomType } from '@/core/constants';
import { sliceStore } from '@/core/slices';
import { rememberPlace } from '@/ui/navigation/rememberPlace';
import type { ChatRoom } from '../rooms/ChatRoom';
import { chatRooms } from '../rooms/chatRooms';
import { openRoom } from './roomAddress';

/** Opens the conversation with these colleagues; the service makes one if there is none. */
export async function startConversation(account_ids: readonly number[]): Promise<boolean> {
  const room = { room_type: ChatRoomType.PRIVATE_CHAT, account_ids };
  // Must be taken before the wait, to compare with afterwards.
  const isStillHere = rememberPlace();
  const outcome = await sliceStore.dispatch(chatRooms.create(room));
  // `data` may be one room, a list or nothing.
  const [made] = [outcome?.data ?? []].flat() as ChatRoom[];
  if (made && isStillHere()) openRoom(made);
  // False only if an outcome came without a room.
  return made !== undefined || !outcome;
}
