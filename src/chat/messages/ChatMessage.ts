export const ChatMessageType = {
  USER_MESSAGE: 'user_message',
  CONFERENCE_STARTED: 'conference_started',
  CONFERENCE_ENDED: 'conference_ended',
  DRIVE_FILES_SHARED: 'drive_files_shared',
} as const;
export type ChatMessageType = (typeof ChatMessageType)[keyof typeof ChatMessageType];

/** How many messages the service gives at a time; fewer mean that there are no older ones. */
export const CHAT_MESSAGES_PAGE_SIZE = 25;

/** A message as the service sends it. */
export interface ReceivedChatMessage {
  readonly id: number;
  /** An id from the sender's client: it ties the service's copy to the one that the sender sees at once. */
  readonly uuid?: string;
  /** Markdown; empty where there are only files. */
  readonly content?: string | null;
  readonly message_type?: ChatMessageType;
  readonly chat_room_id: number;
  readonly person_id?: number;
  /** Only in meetings. */
  readonly participant_id?: number | null;
  readonly name?: string;
  readonly picture_url?: string | null;
  readonly timestamp: string;
  /** The meeting that began or ended. */
  readonly conference_call_id?: number | null;
  readonly moderators_only?: boolean;
  readonly from_moderator?: boolean;
  readonly private?: boolean;
  readonly docshare?: boolean;
  readonly search_result?: boolean;
}

/** A message as screens read it. */
export interface ChatMessage extends Omit<ReceivedChatMessage, 'id' | 'content' | 'name'> {
  /** The uuid, until the service has given it a number. */
  readonly id: number | string;
  readonly content: string;
  readonly name: string;
  readonly sentByMe: boolean;
  /** `timestamp` in milliseconds. */
  readonly created_date: number;
  /** The reader's day, as "2027001". */
  readonly date: string;
  readonly emojiOnly: boolean;
  readonly isReaction?: boolean;
  /** Ours, and the service hasn't answered yet. */
  readonly isSending?: boolean;
  /** Ours, and it wasn't taken; the person can send it again. */
  readonly isFailed?: boolean;
  /** How that is done where it isn't words that are sent. */
  readonly sendAgain?: () => void;
  /** What else goes when the person gives it up. */
  readonly takeBack?: () => void;
}

export type PendingChatMessage = Pick<ChatMessage, 'content' | 'chat_room_id' | 'sendAgain' | 'takeBack'> & {
  readonly id: string;
};

export const isPending = ({ isSending, isFailed }: ChatMessage): boolean => Boolean(isSending || isFailed);
