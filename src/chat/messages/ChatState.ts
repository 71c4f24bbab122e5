import type { ChatMessage } from './ChatMessage';
import type { ChatPartner } from './chatPayloads';
import type { RoomMessages } from './RoomMessages';

interface Reaction {
  readonly uuid: string | undefined;
  readonly emoji: string;
}

export interface MessageSearch {
  readonly results: readonly ChatMessage[];
  readonly total: number | undefined;
  readonly query: string;
  readonly page: number;
  readonly status: 'pending' | 'fulfilled' | 'rejected' | undefined;
}

export interface ChatState {
  readonly rooms: Readonly<Record<number, RoomMessages>>;
  readonly unreadCounts: Readonly<Record<number, number>>;
  /** The people who are writing, by room. */
  readonly typing: Readonly<Record<number, readonly number[]>>;
  /** Reactions by participant. */
  readonly reactions: Readonly<Record<number, Reaction>>;
  readonly search: MessageSearch;
  readonly viewedRoomId: number | undefined;
  /** What was new in that room when it was opened; nothing until that has been counted. */
  readonly newWhenOpened: number | undefined;
  readonly notificationsEnabled: boolean | undefined;

  /** The meeting that the viewer is in: its rooms go with it. */
  readonly meetingPersonId: number | undefined;
  readonly mainChatRoomId: number | undefined;
  readonly meetingRoomIds: readonly number[];
  readonly privateChatParticipant: ChatPartner | undefined;
  /** Whether the partner of a private chat is still to be chosen. */
  readonly isChoosingPartner: boolean;
}

export const NO_SEARCH: MessageSearch = {
  results: [],
  total: undefined,
  query: '',
  page: 1,
  status: undefined,
};

export const NO_MEETING = {
  meetingPersonId: undefined,
  mainChatRoomId: undefined,
  meetingRoomIds: [],
  privateChatParticipant: undefined,
  isChoosingPartner: false,
} satisfies Partial<ChatState>;

export const INITIAL: ChatState = {
  rooms: {},
  unreadCounts: {},
  typing: {},
  reactions: {},
  search: NO_SEARCH,
  viewedRoomId: undefined,
  newWhenOpened: undefined,
  notificationsEnabled: undefined,
  ...NO_MEETING,
};
