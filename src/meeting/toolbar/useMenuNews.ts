import { useCallback, useSyncExternalStore } from 'react';
import type { Command } from '@/meeting/commands';

/** Whether something in a closed menu wants to be seen: people who wait, before all that is merely new. */
export function useMenuNews(commands: readonly Command[]): 'waiting' | 'new' | undefined {
  const follow = useCallback(
    (changed: () => void) => {
      const ends = commands.map((command) => command.follow(changed));
      return () => {
        for (const end of ends) end();
      };
    },
    [commands],
  );
  return useSyncExternalStore(follow, () => {
    const news = commands.map((command) => command.look()).filter((look) => look?.badge);
    if (news.length === 0) return undefined;
    return news.some((look) => look?.isWaiting) ? 'waiting' : 'new';
  });
}
