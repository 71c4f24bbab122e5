import type { ValueOf } from './ValueOf';

/** Who may write in a meeting's chat. `CHAT_USER`: registered users and moderators. */
export const ChatMode = {
  CHAT_CLOSED: 'closed',
  CHAT_OPEN: 'open',
  CHAT_USER: 'user',
  CHAT_MODERATOR: 'moderator',
  CHAT_OPEN_AND_PRIVATE_CHAT: 'open_and_private_chat',
} as const;
export type ChatMode = ValueOf<typeof ChatMode>;

/** In characters, as text is counted in scripts. The service takes no more. */
export const CHAT_MESSAGE_MAX_LENGTH = 20_000;

/** A team channel, or a conversation of two. */
export const ChatRoomType = { MAIN: 'main', PRIVATE_CHAT: 'private_chat' } as const;
export type ChatRoomType = ValueOf<typeof ChatRoomType>;

export const ChannelEditTab = { EDIT_CHANNEL: 'EDIT_CHANNEL', EDIT_MEMBERS: 'EDIT_MEMBERS' } as const;
export type ChannelEditTab = ValueOf<typeof ChannelEditTab>;
