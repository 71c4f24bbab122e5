import { CableChannel, type ChannelMessage, type ChannelParameters } from '@/core/channels';
import type { ChatRoomType } from '@/core/constants';
import { ResourceServerActions } from '@/core/resources';
import type { MeetingChatRoom } from './ChatRoomStore';

interface RoomPushes {
  /** All private rooms of the subscriber, right after the subscription. */
  INDEX: [push: ChannelMessage & { readonly records: readonly MeetingChatRoom[] }];
  CREATE: [push: ChannelMessage & { readonly record: MeetingChatRoom }];
}

const answers = new ResourceServerActions('MEETING_CHAT_ROOMS');

class MeetingRoomsChannel extends CableChannel<RoomPushes> {
  constructor() {
    super('ConferenceChatRoomsChannel');
    this.on('INDEX', ({ records }) => answers.indexSuccess(records));
    this.on('CREATE', ({ record }) => answers.createSuccess(record));
  }
}
const rooms = new MeetingRoomsChannel();

/** The private rooms of a meeting: the viewer's own come by push, also those that others open with them. */
export const ChatRoomActions = {
  subscribe: (parameters: ChannelParameters): void => rooms.subscribe(parameters),
  unsubscribe: (): void => rooms.unsubscribe(),
  /** Opens a room with these participants; one that there is already comes again. */
  create: (room: { room_type: ChatRoomType; participant_ids: readonly number[] }): void =>
    rooms.perform('create_room', room),
};
