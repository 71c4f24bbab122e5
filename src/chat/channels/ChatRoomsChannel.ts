import { CableChannel, type ChannelMessage, type ChannelStoreInfo } from '@/core/channels';
import { sliceStore } from '@/core/slices';
import { ChatAPI } from '../actions/ChatAPI';
import type { ChatRoom } from '../rooms/ChatRoom';
import { chatRooms } from '../rooms/chatRooms';

/** Keeps the list of team rooms up to date, and joins every room that comes into it. */
class TeamRoomsChannel extends CableChannel<{ CREATE: [ChannelMessage & { readonly record: ChatRoom }] }> {
  constructor() {
    super('ChatRoomsChannel');
    this.on('CREATE', ({ record }) => ChatAPI.joinRoom(record));
  }
  override getStoreInfo(): ChannelStoreInfo {
    return { slice: chatRooms, store: sliceStore };
  }
}

export const ChatRoomsChannel = new TeamRoomsChannel();
