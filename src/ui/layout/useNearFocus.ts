import { type RefObject, useEffect } from 'react';

const STOPS = 'a[href], button, input, select, textarea, [tabindex], [contenteditable]';
/** Whatever closes puts the focus back by itself within this time. */
const OTHERS_MS = 60;

const stopsIn = (place: Element) =>
  [...place.querySelectorAll<HTMLElement>(STOPS)].filter(
    (stop) => stop.tabIndex >= 0 && stop.checkVisibility({ visibilityProperty: true }),
  );

/** Where somebody goes on whose place has gone: in what was around it, else after that, else at the end. */
function nearest(place: Element, around: Element): HTMLElement | undefined {
  const stops = stopsIn(around);
  const isAfter = (stop: Element) => place.compareDocumentPosition(stop) & Node.DOCUMENT_POSITION_FOLLOWING;
  return stopsIn(place)[0] ?? stops.find(isAfter) ?? stops.at(-1);
}

/**
 * Keeps the keyboard near to where it was when what had the focus goes away, as somebody does at the door who was let
 * in: a browser begins again at the top of the page. A pointer needs no such help.
 */
export function useNearFocus(area: RefObject<HTMLElement | null>): void {
  useEffect(() => {
    const around = area.current;
    if (!around) return undefined;
    let way: Element[] = [];
    let isByKeys = false;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const remember = ({ target }: FocusEvent) => {
      way = [];
      for (let at = target as Element | null; at && at !== around; at = at.parentElement) way.push(at);
    };
    const notice = ({ type }: Event) => {
      isByKeys = type === 'keydown';
    };
    const follow = () => {
      clearTimeout(timer);
      if (!isByKeys) return;
      timer = setTimeout(() => {
        if (document.activeElement !== document.body || way.length === 0 || way[0]?.isConnected) return;
        nearest(way.find((place) => place.isConnected) ?? around, around)?.focus({ preventScroll: true });
      }, OTHERS_MS);
    };
    window.addEventListener('keydown', notice, true);
    window.addEventListener('pointerdown', notice, true);
    around.addEventListener('focusin', remember);
    around.addEventListener('focusout', follow);
    return () => {
      clearTimeout(timer);
      window.removeEventListener('keydown', notice, true);
      window.removeEventListener('pointerdown', notice, true);
      around.removeEventListener('focusin', remember);
      around.removeEventListener('focusout', follow);
    };
  }, [area]);
}
