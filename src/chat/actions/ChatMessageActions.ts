import { dispatch } from '@/core/dispatcher';
import { getReactionEmoji } from '@/core/validation';
import { Account } from '@/session/account';
import type { ChatMessage } from '../messages/ChatMessage';
import type { SendOptions } from '../messages/chatPayloads';
import { ChatAPI } from './ChatAPI';
import { handToBot, redeemAnswer } from './ClientBot';

function post(uuid: string, content: string, options: SendOptions): void {
  ChatAPI.sendMessage(content, uuid, options);
  dispatch({
    type: 'BEFORE_SEND_CHAT_MESSAGE',
    message: { id: uuid, content, chat_room_id: options.roomID },
    options,
  });
}

/** Writes into rooms. The sender sees each message at once. */
export const ChatMessageActions = {
  sendMessage(text: string, options: SendOptions): void {
    const content = text.trim();
    const uuid = crypto.randomUUID();
    // A reaction is gone in a moment: it is seen once it is there, and never stands in the chat as not sent.
    if (!options.isTeamChat && getReactionEmoji(content)) ChatAPI.sendReaction(content, uuid, options);
    else if (content) post(uuid, content, options);
  },

  /** Tries a message again that wasn't taken. It keeps its uuid, so that the service can't take it twice. */
  sendAgain(message: ChatMessage, isTeamChat = false): void {
    if (message.sendAgain) {
      message.sendAgain();
      return;
    }
    const { id, content, chat_room_id, person_id, name } = message;
    const sender = { currentPersonId: person_id, currentPersonName: name };
    post(String(id), content, { roomID: chat_room_id, isTeamChat, ...sender });
  },
  discard({ id, chat_room_id, takeBack }: ChatMessage): void {
    ChatAPI.takeBack(String(id));
    takeBack?.();
    dispatch({ type: 'DISCARD_CHAT_MESSAGE', id: String(id), roomID: chat_room_id });
  },

  sendClientBotMessage: handToBot,

  /** The page around the client answers a command, in the name of the person who gave it. */
  async receiveClientBotMessage(id: string, answer: string): Promise<void> {
    const roomID = await redeemAnswer(id);
    if (roomID === undefined) return;
    ChatMessageActions.sendMessage(answer, {
      roomID,
      currentPersonId: Account.getPersonId(),
      currentPersonName: Account.getPersonName(),
      isTeamChat: true,
    });
  },
};
