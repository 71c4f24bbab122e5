import type { ChatRoomType } from '@/core/constants';
import { ResourceListStore } from '@/core/resources';

/** A room that two people of the meeting have for themselves. */
export interface MeetingChatRoom {
  readonly id: number;
  readonly room_type: ChatRoomType;
  readonly participant_ids: readonly number[];
}

declare module '@/core/resources' {
  interface ListResources {
    MEETING_CHAT_ROOMS: MeetingChatRoom;
  }
}

/** The private rooms that the viewer has in the meeting. */
class MeetingChatRooms extends ResourceListStore<'MEETING_CHAT_ROOMS'> {
  protected override handlers = this.handle({
    RESET_CONFERENCE_CALL_STORES: (state) => void Object.assign(state, this.initial),
  });

  findByParticipantID = (participantId: number): MeetingChatRoom | undefined =>
    this.all().find(({ participant_ids }) => participant_ids.includes(participantId));
}

export const ChatRoomStore = new MeetingChatRooms('MEETING_CHAT_ROOMS');
