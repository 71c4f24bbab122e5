import { Platform } from '@/core/platform';

/** Where a key takes the chosen entry of a list; past either end it goes on at the other. */
export function keyboardNavigation({ key }: { key: string }, index: number, count: number): number {
  if (!count) return index;
  const moves: Readonly<Record<string, number>> = {
    ArrowDown: index + 1,
    ArrowUp: index - 1,
    PageDown: Math.min(index + 10, count - 1),
    PageUp: Math.max(index - 10, 0),
    Home: 0,
    End: count - 1,
  };
  const moved = moves[key] ?? index;
  return moved >= count ? 0 : moved < 0 ? count - 1 : moved;
}

/** Whether a key that is pressed there belongs to a field: it writes text, or turns a choice. Each window has elements of its own kind. */
export function isEditableElement({ target }: { target: EventTarget | null }): boolean {
  const element = target as Partial<HTMLElement> | null;
  return Boolean(element?.matches?.('input, textarea, select') || element?.isContentEditable);
}

/** Whether the viewer is in a field now, and would lose what they write if something else took the keyboard. */
export const isInField = (): boolean =>
  isEditableElement({ target: globalThis.document?.activeElement ?? null });

/**
 * Keys with a modifier that write all the same, where there is something to write into: Alt on a Mac and on tablets,
 * and ⌘+Shift+V, which pastes. No shortcut takes them from there. (AltGr sets no `altKey`.)
 */
export function isForText(event: KeyboardEvent): boolean {
  const { altKey, metaKey, shiftKey } = event;
  const writes =
    (altKey && (Platform.isOnMac() || Platform.isMobileOrTablet())) ||
    (metaKey && shiftKey && letterOf(event) === 'v');
  return writes && isEditableElement(event);
}

/** The letter that is printed on a key. With Alt, or in another alphabet, it writes something else: then its place tells. */
export const letterOf = ({ key, code }: KeyboardEvent): string =>
  (/^[a-z]$/i.test(key) ? key : code.replace(/^Key/, '')).toLowerCase();
