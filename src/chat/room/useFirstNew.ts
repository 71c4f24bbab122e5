import { useEffect, useRef } from 'react';
import { useStore } from '@/core/dispatcher';
import type { ChatMessage } from '../messages/ChatMessage';
import { UnreadMessages } from '../messages/UnreadMessages';
import type { RoomScroll } from './RoomScroll';

/** The day stays at the top, over what lies there. */
const DAY_PX = 36;

/** The message at which people go on reading, of those that were there when they opened the room. */
export function findFirstNew(
  messages: readonly ChatMessage[],
  lastId: ChatMessage['id'] | undefined,
  unread: number,
): ChatMessage['id'] | undefined {
  const end = messages.findIndex(({ id }) => id === lastId) + 1;
  const theirs = messages.slice(0, end).filter(({ sentByMe }) => !sentByMe);
  return unread > 0 ? theirs.at(-unread)?.id : undefined;
}

/** How many messages are read in search of the first new one. Nobody reads on through more. */
const MOST_NEW = 500;

/**
 * Where the reader of a team room left off: the first new message. While it lies further up than what is held,
 * `isAbove` asks for more.
 */
export function useFirstNew(
  roomID: number,
  messages: readonly ChatMessage[],
  isTeamChat: boolean,
): { firstNew: ChatMessage['id'] | undefined; isAbove: boolean } {
  const unread = useStore(UnreadMessages, () => (isTeamChat ? UnreadMessages.getNewWhenOpened(roomID) : 0));
  const lastId = useRef<ChatMessage['id']>(undefined);
  const isBehind = UnreadMessages.getKnownUntil(roomID) !== undefined;
  if (lastId.current === undefined && !isBehind) lastId.current = messages.at(-1)?.id;
  const firstNew = findFirstNew(messages, lastId.current, unread);
  const newest = messages.at(-1);
  // Whoever has written something meanwhile isn't led away from it.
  const isWaiting = newest !== undefined && !newest.sentByMe && messages.length < MOST_NEW;
  return { firstNew, isAbove: unread > 0 && firstNew === undefined && isWaiting };
}

/** When there are many new messages, the room opens at the first of them, and `onMore` is called. */
export function useStartAtNew(
  firstNew: ChatMessage['id'] | undefined,
  container: HTMLElement | null,
  scroll: RoomScroll,
  onMore: () => void,
): void {
  const tell = useRef(onMore);
  tell.current = onMore;
  const isThere = firstNew !== undefined;
  useEffect(() => {
    const line = isThere && container?.querySelector('.item--new');
    if (!line || !container) return;
    const hidden = container.getBoundingClientRect().top + DAY_PX - line.getBoundingClientRect().top;
    if (hidden <= 0) return;
    scroll.stay();
    container.scrollTop -= hidden;
    tell.current();
  }, [isThere, container, scroll]);
}
