import { useEffect } from 'react';
import { useOwnWindow } from '@/ui/contexts';
import { WhiteboardActions } from '../WhiteboardActions';

/** The code of the key, since `key` is another letter on Greek or Cyrillic keyboards. */
const Z = 90;

/** In a text field the keys take back letters, not drawings. */
const WRITES =
  'input:not([type="range"], [type="radio"]), textarea, select, [contenteditable]:not([contenteditable="false"])';

/** Ctrl+Z takes back the last thing drawn, while there is one. */
export function useUndoKey(id: string, canUndo: boolean): void {
  const view = useOwnWindow();
  useEffect(() => {
    if (!canUndo) return undefined;
    const press = (event: KeyboardEvent) => {
      const isUndo = (event.ctrlKey || event.metaKey) && !event.shiftKey && event.keyCode === Z;
      if (!isUndo || (event.target as Element | null)?.closest?.(WRITES)) return;
      event.preventDefault();
      WhiteboardActions.undo(id);
    };
    view.addEventListener('keydown', press);
    return () => view.removeEventListener('keydown', press);
  }, [id, canUndo, view]);
}
