import { type RefObject, useLayoutEffect } from 'react';

/**
 * Words differ in length between languages, and buttons come and go. Where they don't all fit into the bar, the glyphs
 * stand alone: nobody has to look for a button beyond the edge of the window.
 */
export function useRoomForWords(bar: RefObject<HTMLElement | null>): void {
  useLayoutEffect(() => {
    const own = bar.current;
    const view = own?.ownerDocument.defaultView;
    if (!own || !view) return undefined;
    const measure = () => {
      own.removeAttribute('data-tight');
      own.toggleAttribute('data-tight', own.scrollWidth > own.clientWidth);
    };
    measure();
    const observer = new MutationObserver(measure);
    observer.observe(own, { childList: true, characterData: true, subtree: true });
    view.addEventListener('resize', measure);
    return () => {
      observer.disconnect();
      view.removeEventListener('resize', measure);
    };
  }, [bar]);
}
