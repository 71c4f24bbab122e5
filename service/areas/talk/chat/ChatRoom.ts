import type { ChatMessageType } from '../../../../src/chat/messages/ChatMessage';
import type { ChatRoomType } from '../../../../src/core/constants/chats';

declare module '../../../ground/area' {
  interface Data {
    chat: { rooms: ChatRoomRecord[] };
  }
  interface Tables {
    messages: StoredMessage;
    readMarks: ReadMark;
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

/** The last message that somebody has seen in a room. */
export interface ReadMark {
  id: number;
  chat_room_id: number;
  person_id: number;
  message_id: number;
}

export interface StoredMessage {
  id: number;
  chat_room_id: number;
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
  /** A sign for the others in the meeting, which nobody has to read later. */
  is_reaction?: boolean;
}
