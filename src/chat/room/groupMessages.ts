import { type ChatMessage, ChatMessageType, isPending } from '../messages/ChatMessage';

/** How long an author can write on without their name being shown again. */
const TOGETHER_MS = 60_000;

const belongs = (first: ChatMessage, message: ChatMessage) =>
  first.message_type === message.message_type &&
  first.emojiOnly === message.emojiOnly &&
  first.person_id === message.person_id &&
  message.created_date - first.created_date <= TOGETHER_MS;

/** The messages of a day, those of one person together that follow the first of them closely. */
export function groupMessages(
  messages: readonly ChatMessage[],
  /** Begins a group of its own, whoever wrote it. */
  firstNew?: ChatMessage['id'],
): readonly (readonly ChatMessage[])[] {
  const groups: ChatMessage[][] = [];
  for (const message of messages) {
    const last = groups.at(-1);
    const isAlone =
      isPending(message) || message.message_type !== ChatMessageType.USER_MESSAGE || message.id === firstNew;
    if (!isAlone && last && belongs(last[0]!, message)) last.push(message);
    else groups.push([message]);
  }
  return groups;
}
