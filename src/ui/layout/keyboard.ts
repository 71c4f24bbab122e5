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

/** Whether the keys that are pressed there write text. */
export const isEditableElement = ({ target }: { target: EventTarget | null }): boolean =>
  target instanceof Element &&
  (/^(INPUT|TEXTAREA)$/.test(target.tagName) || (target as HTMLElement).contentEditable === 'true');

export const hasVisibleModal = (): boolean => document.querySelector('.modal.active') !== null;
