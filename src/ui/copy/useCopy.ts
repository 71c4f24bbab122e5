import { useCallback } from 'react';
import { useTimedFlag } from '@/ui/useTimedFlag';

/** Pages that are not served securely have no clipboard of their own. */
function copyBySelection(text: string): boolean {
  const field = document.createElement('textarea');
  field.value = text;
  field.className = 'unseen';
  // Inside an open dialog: outside it nothing can take the focus.
  (document.activeElement?.closest('[role=dialog], [role=alertdialog]') ?? document.body).append(field);
  const before = document.activeElement as HTMLElement | null;
  field.select();
  const isCopied = document.execCommand('copy');
  field.remove();
  before?.focus();
  return isCopied;
}

/** `const [copied, copy] = useCopy()`: true for a moment after a text has reached the clipboard, and so is the answer. */
export function useCopy(): [copied: boolean, copy: (text: string) => Promise<boolean>] {
  const [copied, showCopied] = useTimedFlag();
  const copy = useCallback(
    async (text: string) => {
      try {
        await navigator.clipboard.writeText(text);
      } catch {
        if (!copyBySelection(text)) return false;
      }
      showCopied();
      return true;
    },
    [showCopied],
  );
  return [copied, copy];
}
