import { page } from '@/core/platform';

/** What had the focus when this person last asked for a board. */
let opener: Element | null = null;

export function rememberOpener(): void {
  opener = page.document?.activeElement ?? null;
}

/** Whoever opens a board by keyboard goes on there: the way through the room's controls is long. */
export function goToBoard(board: HTMLElement): void {
  const isFromThere = opener?.matches(':focus-visible') && opener === document.activeElement;
  opener = null;
  if (isFromThere) board.focus({ preventScroll: true });
}
