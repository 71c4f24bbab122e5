const isSeen = (place: Element) => place.checkVisibility();
const isDrawn = (place: Element) => place.checkVisibility({ visibilityProperty: true });
/** Nothing below a dialog, a menu, or a panel that covers the page, as it does on a phone, takes the focus. */
export const isCovered = (place: Element) => !isDrawn(place) || place.closest('[inert]') !== null;

/** What people look at now; nothing while it is on its way. */
const shownMain = () => {
  const main = [...document.querySelectorAll<HTMLElement>('main')].find(isSeen);
  return main?.querySelector('[aria-busy="true"]') ? undefined : main;
};

/**
 * What the page shows, by its main headings, once it has come: a list has one, and what was opened from it another. They
 * are the same below a menu that leads on.
 */
export const headingsOfScreen = (main = shownMain()): readonly HTMLElement[] =>
  main ? [...main.querySelectorAll<HTMLElement>('h1')].filter(isDrawn) : [];

/** Where a new screen begins, or the panel that covers it, ready to take the focus: a screen reader says its heading. */
export function startOfScreen(): HTMLElement | undefined {
  const main = shownMain();
  const start = headingsOfScreen(main)[0] ?? main;
  if (!start || !isCovered(start)) return ready(start);
  return ready([...document.querySelectorAll<HTMLElement>('.panel')].find((panel) => !isCovered(panel)));
}

/** Lets something take the focus that is no control. */
export function ready<P extends HTMLElement | undefined>(place: P): P {
  if (place && !place.hasAttribute('tabindex')) place.tabIndex = -1;
  return place;
}
