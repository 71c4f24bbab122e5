import { ChatRoomType } from '@/core/constants';
import { sliceStore } from '@/core/slices';
import type { ChatRoom } from '../rooms/ChatRoom';
import { chatRooms } from '../rooms/chatRooms';
import { openRoom } from './roomAddress';

/** Opens the conversation with these colleagues; the service makes one if there is none. */
export async function startConversation(account_ids: readonly number[]): Promise<boolean> {
  const room = { room_type: ChatRoomType.PRIVATE_CHAT, account_ids };
  const outcome = await sliceStore.dispatch(chatRooms.create(room));
  const [made] = [outcome?.data ?? []].flat() as ChatRoom[];
  if (made) openRoom(made);
  return made !== undefined || !outcome;
}
