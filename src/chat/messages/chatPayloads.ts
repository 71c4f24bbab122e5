import type { Nothing, StoreEvents } from '@/core/dispatcher';
import type { ChatMessage, PendingChatMessage, ReceivedChatMessage } from './ChatMessage';

/** The partner of a private chat in a meeting, as the meeting knows them. */
export interface ChatPartner {
  readonly id: number;
  readonly name?: string | undefined;
}

export interface SendOptions {
  readonly roomID: number;
  readonly currentPersonId?: number | undefined;
  readonly currentPersonName?: string | undefined;
  readonly isTeamChat?: boolean | undefined;
}

interface ClientBotMessage {
  readonly id: string;
  readonly message: string;
  readonly room_id: number;
}

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    FETCH_CHAT_MESSAGES_STARTING: { roomID: number };
    RECEIVE_CHAT_MESSAGES: {
      messages: readonly ReceivedChatMessage[];
      roomID: number;
      /** The page follows what was held, in place of coming before it. */
      newMessages?: boolean | undefined;
    };
    RECEIVE_CHAT_MESSAGES_ERROR: { error: unknown; roomID: number };
    RECEIVE_CHAT_MESSAGE: { message: ReceivedChatMessage };
    RECEIVE_CHAT_DELETE: { id: number };
    /** `error` is a message id; nothing where people are told elsewhere. */
    RECEIVE_CHAT_ERROR: { message: { readonly uuid: string; readonly error?: string } };
    BEFORE_SEND_CHAT_MESSAGE: { message: PendingChatMessage; options: SendOptions };
    /** The person takes back what couldn't be sent. */
    DISCARD_CHAT_MESSAGE: { id: string; roomID: number };
    /** Pushes come from now on, after a time in which none came. */
    CHAT_CONNECTED: Nothing;
    /** No pushes come from this room: its reader is only looking into the channel, or has left it. */
    CHAT_ROOM_UNTOLD: { roomID: number };

    FETCH_SEARCH_RESULTS_STARTING: { searchParams: { readonly query: string; readonly page: number } };
    RECEIVE_SEARCH_RESULTS: {
      searchResults: { readonly results: readonly ReceivedChatMessage[]; readonly total_count: number };
    };
    RECEIVE_SEARCH_RESULTS_ERROR: Nothing;
    RESET_SEARCH_RESULTS: Nothing;

    RECEIVE_CHAT_UNREAD_MESSAGE_COUNTS: { data: Readonly<Record<string, number>> };
    SET_VIEWING_ROOM_ID: { roomID: number };
    CLEAR_VIEWING_ROOM_ID: Nothing;
    PERSON_WRITING: { room_id: number; person_id: number };
    ENABLE_CHAT_NOTIFICATIONS: { enable: boolean };
    /** Opens the conversation with a participant; without one, the room of all. */
    ENTER_PRIVATE_CHAT_ROOM: { options: { readonly participant?: ChatPartner | undefined } };
    /** The viewer looks for a partner to write with alone, or has given that up. */
    CHOOSE_CHAT_PARTNER: { isChoosing: boolean };
    SCROLL_TO_CHAT_MESSAGE: { chat_message_id: number };

    CHAT_CONFERENCE_CREATED: Nothing;
    CHAT_CONFERENCE_CREATION_ERROR: Nothing;
    CLIENT_BOT_MESSAGE: { message: ClientBotMessage };
    CLIENT_BOT_MESSAGE_REJECTED: { id: string; reason: string };
  }
}

export interface ChatEvents extends StoreEvents {
  UNREAD_MESSAGES_CHANGE: [];
  PERSON_WRITING: [];
  PARTICIPANT_REACTION_EVENT: [];
  /** A message from another person, where the viewer isn't looking. */
  RECEIVE_CHAT_MESSAGE: [message: ChatMessage];
  CREATE: [message: ChatMessage];
  BEFORE_SEND_CHAT_MESSAGE: [message: ChatMessage];
  ENTER_PRIVATE_CHAT_ROOM: [];
  SCROLL_TO_CHAT_MESSAGE: [id: number];
  CHAT_CONFERENCE_CREATED: [];
  CHAT_CONFERENCE_CREATION_ERROR: [];
  CLIENT_BOT_MESSAGE: [message: ClientBotMessage];
  CLIENT_BOT_MESSAGE_REJECTED: [rejection: { readonly id: string; readonly reason: string }];
}
