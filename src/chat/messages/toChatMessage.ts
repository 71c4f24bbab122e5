import { getReactionEmoji, hasOnlyEmojis } from '@/core/validation';
import { type ChatMessage, ChatMessageType, type ReceivedChatMessage } from './ChatMessage';

/** Marks messages for the moderators in the service's store; the field `moderators_only` says the same. */
const MODERATOR_MARK = '__MODERATOR_ONLY__';
const DAY = 86_400_000;

/** The year and the day in it, where the reader is. */
function dayOf(time: number): string {
  const date = new Date(time);
  const year = date.getFullYear();
  const day = (Date.UTC(year, date.getMonth(), date.getDate()) - Date.UTC(year, 0, 0)) / DAY;
  return `${year}${String(day).padStart(3, '0')}`;
}

/** Adds what screens ask of each message. `myPersonId` is who reads. */
export function toChatMessage(
  received: Omit<ReceivedChatMessage, 'id'> & { readonly id: number | string },
  myPersonId: number | undefined,
): ChatMessage {
  const raw = received.content ?? '';
  const text = raw.endsWith(MODERATOR_MARK) ? raw.slice(0, -MODERATOR_MARK.length) : raw;
  const emoji = received.participant_id ? getReactionEmoji(text) : undefined;
  const content = emoji ?? text;
  const created_date = Date.parse(received.timestamp);
  return {
    ...received,
    name: received.name ?? '',
    content,
    created_date,
    date: dayOf(created_date),
    sentByMe: myPersonId !== undefined && received.person_id === myPersonId,
    emojiOnly: received.message_type === ChatMessageType.USER_MESSAGE && hasOnlyEmojis(content),
    ...(emoji && { isReaction: true }),
  };
}
