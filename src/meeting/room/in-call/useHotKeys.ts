import { useEffect } from 'react';
import { Platform } from '@/core/platform';
import { Phone } from '@/media';
import { hotKeyCommands } from '@/meeting/commands';
import { isForText, letterOf } from '@/ui/layout/keyboard';

/** "⌘+Shift" on a Mac, "Alt" everywhere else, and nothing besides. */
function hasShortcutKeys({ shiftKey, metaKey, altKey, ctrlKey }: KeyboardEvent): boolean {
  const isMac = Platform.os() === 'mac';
  return !ctrlKey && altKey === !isMac && shiftKey === isMac && metaKey === isMac;
}

/** Each shortcut presses its command: what a button refuses, its keys refuse too. */
export function useHotKeys(): void {
  useEffect(() => {
    const press = (event: KeyboardEvent) => {
      if (!hasShortcutKeys(event) || isForText(event) || !Phone.isOnCall()) return;
      const letter = letterOf(event);
      const command = hotKeyCommands.find(({ hotKey }) => hotKey === letter);
      if (!command) return;
      event.preventDefault();
      if (event.type === 'keydown' && !event.repeat) command.press();
    };
    window.addEventListener('keydown', press);
    window.addEventListener('keyup', press);
    return () => {
      window.removeEventListener('keydown', press);
      window.removeEventListener('keyup', press);
    };
  }, []);
}
