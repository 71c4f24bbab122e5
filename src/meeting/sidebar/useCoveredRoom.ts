import { type RefObject, useEffect } from 'react';
import { PHONE_LAYOUT } from '@/ui/layout/breakpoints';

/**
 * Nothing behind the panel can be reached while it covers the room: the keyboard comes in with it, and goes back to
 * where it was.
 */
export function useCoveredRoom(panel: RefObject<HTMLElement | null>): void {
  useEffect(() => {
    const element = panel.current;
    // what is read aloud in the room goes on beside it
    const room = element?.parentElement?.querySelector<HTMLElement>('.call-main');
    if (!element || !room) return undefined;
    const before = document.activeElement;
    const width = window.matchMedia(PHONE_LAYOUT);
    const follow = () => {
      room.inert = width.matches;
      if (width.matches && !element.contains(document.activeElement))
        element.querySelector<HTMLElement>('.panel__back')?.focus({ preventScroll: true });
    };
    follow();
    width.addEventListener('change', follow);
    return () => {
      width.removeEventListener('change', follow);
      room.inert = false;
      const now = document.activeElement;
      if (now !== document.body && !element.contains(now)) return;
      // an entry of a menu has gone by now: its button is the first in the bar
      const isThere = before !== document.body && before?.isConnected;
      const back = isThere ? before : room.querySelector('[role="toolbar"] button');
      (back as HTMLElement | null)?.focus({ preventScroll: true });
    };
  }, [panel]);
}
