import { type RefObject, useEffect, useRef } from 'react';
import { PANEL_COVERS } from '@/ui/layout/breakpoints';

/** Hears a phone's own way back, without a step in the page's history. Not every browser has it. */
declare const CloseWatcher: { new (): EventTarget & { destroy(): void } } | undefined;

/**
 * Nothing behind the panel can be reached while it covers the room: the keyboard comes in with it, and goes back to
 * where it was. A phone's own way back closes the panel, not the meeting.
 */
export function useCoveredRoom(panel: RefObject<HTMLElement | null>, onBack?: () => void): void {
  const goBack = useRef(onBack);
  goBack.current = onBack;
  useEffect(() => {
    if (!goBack.current || typeof CloseWatcher === 'undefined' || !window.matchMedia(PANEL_COVERS).matches)
      return undefined;
    const watcher = new CloseWatcher();
    watcher.addEventListener('close', () => goBack.current?.());
    return () => watcher.destroy();
  }, []);
  useEffect(() => {
    const element = panel.current;
    const room = element?.parentElement;
    if (!element || !room) return undefined;
    // what is read aloud in the room goes on beside it; the header of a live stream stands by itself
    const covered = room.querySelectorAll<HTMLElement>(':scope > :is(.room__head, .call-main)');
    const cover = (isInert: boolean) => {
      for (const part of covered) part.inert = isInert;
    };
    const before = document.activeElement;
    const width = window.matchMedia(PANEL_COVERS);
    const follow = () => {
      cover(width.matches);
      if (width.matches && !element.contains(document.activeElement))
        element.querySelector<HTMLElement>('.panel__back')?.focus({ preventScroll: true });
    };
    follow();
    width.addEventListener('change', follow);
    return () => {
      width.removeEventListener('change', follow);
      cover(false);
      const now = document.activeElement;
      if (now !== document.body && !element.contains(now)) return;
      // an entry of a menu has gone by now: its button is the first in the bar
      const isThere = before !== document.body && before?.isConnected;
      const back = isThere ? before : room.querySelector('[role="toolbar"] button');
      (back as HTMLElement | null)?.focus({ preventScroll: true });
    };
  }, [panel]);
}
