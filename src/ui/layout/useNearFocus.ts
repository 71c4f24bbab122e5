import { useEffect } from 'react';
import { ready, startOfScreen } from './startOfScreen';

const DIALOGS = '[role="dialog"], [role="alertdialog"]';
/** The next press of the space bar would turn them, before anybody has read what they are. */
const CHOICES = '[type="checkbox"], [type="radio"], [role="switch"]';
const NAMED_PARTS = `${DIALOGS}, section[aria-labelledby]`;
const STOPS = 'a[href], button, input, select, textarea, [tabindex], [contenteditable]';
/** Whatever closes puts the focus back by itself within this time. */
const OTHERS_MS = 60;
/** How long the next screen may take to come. */
const SCREEN_MS = 10_000;

const stopsIn = (place: Element) =>
  [...place.querySelectorAll<HTMLElement>(STOPS)].filter(
    (stop) => stop.tabIndex >= 0 && stop.checkVisibility({ visibilityProperty: true }),
  );

const isInView = (stop: Element) => {
  const { top, bottom, left, right } = stop.getBoundingClientRect();
  return bottom >= 0 && top <= window.innerHeight && right >= 0 && left <= window.innerWidth;
};

/**
 * Where somebody goes on whose place has gone: in what was around it, else after that, else at the end. Below a long
 * table that may lie far off: then what they see before it is nearer.
 */
function nearest(place: Element, around: Element): HTMLElement | undefined {
  const stops = stopsIn(around);
  const isAfter = (stop: Element) => place.compareDocumentPosition(stop) & Node.DOCUMENT_POSITION_FOLLOWING;
  const next = stops.find(isAfter);
  const before = next && !isInView(next) && stops.findLast((stop) => !isAfter(stop) && isInView(stop));
  return stopsIn(place)[0] ?? (before || next) ?? stops.at(-1);
}

/** Where a dialog or a part of the page begins: a screen reader says its heading. */
const startOf = (part: Element): HTMLElement =>
  ready(document.getElementById(part.getAttribute('aria-labelledby') ?? '') ?? (part as HTMLElement));

const isLost = () => document.activeElement === document.body;
const isThere = (place: Element) => place.isConnected && place.checkVisibility();

/**
 * Keeps the keyboard near to where it was when what had the focus goes away, as somebody does at the door who was let
 * in: a browser begins again at the top of the page. Another screen begins at its heading. A pointer needs no such help.
 */
export function useNearFocus(): void {
  useEffect(() => {
    const around = document.body;
    let way: Element[] = [];
    /** Where somebody was before a dialog or a menu opened, which stands apart from the page. */
    let before: Element[] = [];
    let page = window.location.pathname;
    let isByKeys = false;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const remember = ({ target, relatedTarget }: Pick<FocusEvent, 'target' | 'relatedTarget'>) => {
      const next: Element[] = [];
      const wasTaken = relatedTarget === null && way[0] !== undefined && !way[0].isConnected;
      for (let at = target as Element | null; at && at !== around; at = at.parentElement) next.push(at);
      if (next.at(-1) !== way.at(-1)) before = way;
      // a dialog whose step has gone with what had the focus goes on at its first stop by itself, which closes it
      const dialog = isByKeys && wasTaken && next.find((one) => one.matches(DIALOGS) && way.includes(one));
      way = next;
      page = window.location.pathname;
      if (!dialog) return;
      clearTimeout(timer);
      timer = setTimeout(() => startOf(dialog).focus({ preventScroll: true }));
    };
    const notice = ({ type }: Event) => {
      isByKeys = type === 'keydown';
    };
    const goToScreen = (deadline: number) => {
      if (!isLost() || !isByKeys) return;
      const start = startOfScreen();
      if (start) start.focus({ preventScroll: true });
      else if (Date.now() < deadline) timer = setTimeout(goToScreen, OTHERS_MS, deadline);
    };
    const follow = () => {
      clearTimeout(timer);
      if (!isByKeys) return;
      timer = setTimeout(() => {
        if (!isLost() || !way[0] || isThere(way[0])) return;
        // of a notice that has gone nothing is near: one goes on where one was before
        const isNotice = way.some((one) => one.matches('[data-react-aria-top-layer]'));
        const place = [...(isNotice ? [] : way), ...before].find(isThere) ?? around;
        // at the same address too: behind the door of a meeting is its room
        if (window.location.pathname !== page || place.querySelector('main'))
          return goToScreen(Date.now() + SCREEN_MS);
        // what opened a menu takes the focus back itself, but a busy page may do so late
        const opener = place === before[0] && place instanceof HTMLElement && place;
        // where a dialog has other content now, its first stop would close it
        const dialog = place.matches(DIALOGS) && startOf(place);
        const next = opener || dialog || nearest(place, around);
        const part = next?.matches(CHOICES) && next.closest(NAMED_PARTS);
        (part ? startOf(part) : next)?.focus({ preventScroll: true });
      }, OTHERS_MS);
    };
    // who is in a field already, before this has come
    remember({ target: document.activeElement, relatedTarget: null });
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
  }, []);
}
