import { isEqual } from 'es-toolkit';
import { useRef, useSyncExternalStore } from 'react';
import type { Command, CommandLook } from './Command';

/** How a command looks now; nothing while it isn't offered. Draws anew only when it looks different. */
export function useCommand(command: Command): CommandLook | undefined;
export function useCommand<S>(command: Command<S>, subject: S): CommandLook | undefined;
export function useCommand<S>(command: Command<S>, subject?: S): CommandLook | undefined {
  const last = useRef<CommandLook | undefined>(undefined);
  return useSyncExternalStore(command.follow, () => {
    const look = command.look(subject as S);
    if (!isEqual(look, last.current)) last.current = look;
    return last.current;
  });
}
