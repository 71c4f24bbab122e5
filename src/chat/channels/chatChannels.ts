import { CableChannel, type ChannelMessage } from '@/core/channels';
import type { ReceivedChatMessage } from '../messages/ChatMessage';

/** What both chat channels push. */
export interface ChatPushes {
  update_chat: [push: ChannelMessage & { readonly message: ReceivedChatMessage }];
  writing: [
    push: ChannelMessage & { readonly data: { readonly room_id: number; readonly person_id: number } },
  ];
  /** What is unread: first of all, in each room, then again where the account reads. Guests have no account. */
  message_read: [
    push: ChannelMessage & {
      readonly account_id: number | null;
      readonly message: Readonly<Record<string, number>>;
    },
  ];
  /** A message wasn't taken; `error` is a message id. */
  chat_error: [
    push: ChannelMessage & { readonly message: { readonly uuid: string; readonly error: string } },
  ];
  DELETE: [push: ChannelMessage & { readonly message: { readonly id: number } }];
}

export class ChatChannel extends CableChannel<ChatPushes> {}

/** Who may write in a meeting also hears here what the others write; subscribed with `participant_token`. */
export const ConferenceChatChannel = new ChatChannel('ConferenceChatChannel');
/** The rooms of a company; subscribed with `account_token`. */
export const TeamChatChannel = new ChatChannel('TeamChatChannel');
