import { useEffect, useRef, useState } from 'react';
import type { ChatMessage } from '../messages/ChatMessage';
import { UnreadMessages } from '../messages/UnreadMessages';
import type { RoomScroll } from './RoomScroll';

/** The day stays at the top, over what lies there. */
const DAY_PX = 36;

/** The message at which somebody goes on reading, of those that were there when they opened the room. */
export function findFirstNew(
  messages: readonly ChatMessage[],
  lastId: ChatMessage['id'] | undefined,
  unread: number,
): ChatMessage['id'] | undefined {
  const end = messages.findIndex(({ id }) => id === lastId) + 1;
  const theirs = messages.slice(0, end).filter(({ sentByMe }) => !sentByMe);
  return unread > 0 ? theirs.at(-unread)?.id : undefined;
}

/**
 * Where the reader of a team room left off: the first new message. When there are many, the room opens there, and
 * `onMore` is called.
 */
export function useFirstNew(
  roomID: number,
  messages: readonly ChatMessage[],
  isTeamChat: boolean,
  scroll: RoomScroll,
  onMore: () => void,
): ChatMessage['id'] | undefined {
  // Before the room counts as seen.
  const [unread] = useState(() => (isTeamChat ? UnreadMessages.getUnreadMessageCountForRoom(roomID) : 0));
  const lastId = useRef<ChatMessage['id']>(undefined);
  const isBehind = UnreadMessages.getKnownUntil(roomID) !== undefined;
  if (lastId.current === undefined && !isBehind) lastId.current = messages.at(-1)?.id;
  const firstNew = findFirstNew(messages, lastId.current, unread);

  const tell = useRef(onMore);
  tell.current = onMore;
  const isThere = firstNew !== undefined;
  useEffect(() => {
    const { container } = scroll;
    const line = isThere && container?.querySelector('.item--new');
    if (!line || !container) return;
    const hidden = container.getBoundingClientRect().top + DAY_PX - line.getBoundingClientRect().top;
    if (hidden <= 0) return;
    scroll.stay();
    container.scrollTop -= hidden;
    tell.current();
  }, [isThere, scroll]);
  return firstNew;
}
