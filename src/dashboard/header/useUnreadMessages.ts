import { useEffect, useState } from 'react';

/** How many team chat messages wait to be read. Chat comes after the first screen, and the number with it. */
export function useUnreadMessages(hasChat: boolean): number {
  const [count, setCount] = useState(0);
  useEffect(() => {
    if (!hasChat) return undefined;
    let isOver = false;
    let stop = () => {};
    const follow = async () => {
      const { UnreadMessages } = await import('@/chat/messages');
      if (isOver) return;
      const read = () => setCount(UnreadMessages.getUnreadMessageCount());
      stop = UnreadMessages.listen('UNREAD_MESSAGES_CHANGE', read);
      read();
    };
    // Without chat there is nothing to count.
    follow().catch(() => undefined);
    return () => {
      isOver = true;
      stop();
      setCount(0);
    };
  }, [hasChat]);
  return count;
}
