import { type RefObject, useEffect } from 'react';

/** Up to this width the panel covers the room. */
const COVERS = '(max-width: 860px)';

/**
 * Nothing behind the panel can be reached while it covers the room: the keyboard comes in with it, and goes back to
 * where it was.
 */
export function useCoveredRoom(panel: RefObject<HTMLElement | null>): void {
  useEffect(() => {
    const element = panel.current;
    if (!element) return undefined;
    const before = document.activeElement;
    const room = [...(element.parentElement?.children ?? [])].filter((one) => one !== element);
    const width = window.matchMedia(COVERS);
    const follow = () => {
      for (const part of room) (part as HTMLElement).inert = width.matches;
      if (width.matches && !element.contains(document.activeElement))
        element.querySelector<HTMLElement>('.panel__back')?.focus({ preventScroll: true });
    };
    follow();
    width.addEventListener('change', follow);
    return () => {
      width.removeEventListener('change', follow);
      for (const part of room) (part as HTMLElement).inert = false;
      // by now the panel is gone, and the focus with it
      const isLost = document.activeElement === document.body || element.contains(document.activeElement);
      if (isLost && before instanceof HTMLElement) before.focus({ preventScroll: true });
    };
  }, [panel]);
}
