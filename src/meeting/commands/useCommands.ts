import { useCallback, useSyncExternalStore } from 'react';
import type { Command } from './Command';

/** Reads something from a fixed list of commands, again after each change of one of them. */
export function useCommands<S, R extends string | number | boolean | undefined>(
  commands: readonly Command<S>[],
  read: (commands: readonly Command<S>[]) => R,
): R {
  const follow = useCallback(
    (changed: () => void) => {
      const ends = commands.map((command) => command.follow(changed));
      return () => {
        for (const end of ends) end();
      };
    },
    [commands],
  );
  return useSyncExternalStore(follow, () => read(commands));
}
