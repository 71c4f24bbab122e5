import { useCallback, useSyncExternalStore } from 'react';
import type { Command } from './Command';

/** Whether any of these commands is offered for somebody: a menu without entries isn't. */
export function useIsOffered<S>(commands: readonly Command<S>[], subject: S): boolean {
  const follow = useCallback(
    (changed: () => void) => {
      const ends = commands.map((command) => command.follow(changed));
      return () => {
        for (const end of ends) end();
      };
    },
    [commands],
  );
  return useSyncExternalStore(follow, () => commands.some((command) => command.look(subject)));
}
