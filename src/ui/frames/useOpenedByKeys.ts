import { type MouseEvent, type RefObject, useEffect, useRef } from 'react';
import { ready } from '../layout/startOfScreen';

/** The panel's own code may still have to come. */
const PANEL_MS = 1_000;
const LOOK_MS = 50;

/**
 * Whoever opens something from a list by keyboard goes on in what has opened, which stands behind the whole list, and
 * comes back to the line when it closes. Gives what hears the presses in the list.
 */
export function useOpenedByKeys(frame: RefObject<HTMLElement | null>, isOpen: boolean) {
  const opener = useRef<HTMLElement>(undefined);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  useEffect(() => {
    if (isOpen) return;
    // what took the focus with it was the panel
    if (document.activeElement === document.body && opener.current?.isConnected) opener.current.focus();
    opener.current = undefined;
  }, [isOpen]);

  return ({ target, detail: clicks }: MouseEvent) => {
    const line = (target as Element).closest<HTMLElement>('a, button:not([aria-haspopup])');
    if (clicks > 0 || !line) return;
    const findPanel = () => frame.current?.querySelector<HTMLElement>(':scope > :not(.beside__list)');
    const before = findPanel()?.textContent;
    const end = Date.now() + PANEL_MS;
    const look = () => {
      const panel = findPanel();
      // a panel that covers the list takes the focus from it
      if (![line, document.body].includes(document.activeElement as HTMLElement)) return;
      if (panel?.textContent && panel.textContent !== before) {
        opener.current = line;
        ready(panel).focus({ preventScroll: true });
      } else if (Date.now() < end) timer.current = setTimeout(look, LOOK_MS);
    };
    clearTimeout(timer.current);
    timer.current = setTimeout(look, LOOK_MS);
  };
}
