import type { ChatMessageType } from '../../../src/chat/messages/ChatMessage';
import type { ChatRoomType } from '../../../src/core/constants/chats';

declare module '../../ground/area' {
  interface Data {
    chat: {
      rooms: ChatRoomRecord[];
      /** By room, the oldest first. */
      messages: Record<string, StoredMessage[]>;
      /** By room and person: the last message that they have seen. */
      read: Record<string, Record<string, number>>;
    };
  }
}

/** A room as it is kept. The room of all in a meeting isn't: it carries the meeting's own number. */
export interface ChatRoomRecord {
  id: number;
  room_type: ChatRoomType;
  /** A meeting's room for two. */
  conference_call_id?: number;
  participant_ids?: number[];
  /** A company's channel, when it has a slug, or a conversation there. */
  organization_id?: number;
  slug?: string;
  description?: string;
  account_ids?: number[];
}

export interface StoredMessage {
  id: number;
  uuid: string;
  content: string;
  message_type: ChatMessageType;
  person_id: number;
  account_id: number | null;
  participant_id: number | null;
  name: string;
  timestamp: string;
  conference_call_id?: number;
  moderators_only?: boolean;
  from_moderator?: boolean;
  private?: boolean;
}
