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

/** Whether a key that is pressed there belongs to a field: it writes text, or turns a choice. */
export const isEditableElement = ({ target }: { target: EventTarget | null }): boolean =>
  target instanceof HTMLElement && (target.matches('input, textarea, select') || target.isContentEditable);
