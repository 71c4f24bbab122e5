import { Platform } from '@/core/platform';

/** What a field for a message is to screen readers: `hint` tells who will read it, also where something is written. */
export const messageField = (name: string, hint: string) => ({
  id: 'input',
  'aria-label': name,
  ...(hint !== name && { 'aria-description': hint }),
});

/**
 * What a key does there beside writing: Enter sends, but for phones, and begins a line with Shift or Alt. Tells whether
 * the key has done its work.
 */
export function pressInMessage(event: KeyboardEvent, send: () => void, beginLine: () => void): boolean {
  const { key, shiftKey, altKey, ctrlKey, metaKey, isComposing, repeat } = event;
  if ((ctrlKey || metaKey) && key.toLowerCase() === 'u') {
    event.preventDefault();
    return true;
  }
  // While characters are put together, Enter chooses among them.
  if (key !== 'Enter' || isComposing || event.keyCode === 229) return false;
  const isOwnLine = shiftKey || altKey;
  if (!isOwnLine && Platform.isMobileOrTablet()) return false;
  event.preventDefault();
  event.stopPropagation();
  if (repeat) return true;
  if (isOwnLine) beginLine();
  else send();
  return true;
}
