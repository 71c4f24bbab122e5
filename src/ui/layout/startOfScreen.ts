const isSeen = (place: Element) => place.checkVisibility();

/** What people look at now; nothing while it is on its way. */
const shownMain = () => {
  const main = [...document.querySelectorAll<HTMLElement>('main')].find(isSeen);
  return main?.querySelector('[aria-busy="true"]') ? undefined : main;
};

/** What the page shows, by its main headings, once it has come: a list has one, and what was opened from it another. */
export const headingsOfScreen = (main = shownMain()): readonly HTMLElement[] =>
  main
    ? [...main.querySelectorAll<HTMLElement>('h1')].filter((one) =>
        one.checkVisibility({ visibilityProperty: true }),
      )
    : [];

/** Where a new screen begins, ready to take the focus: a screen reader says its heading. */
export function startOfScreen(): HTMLElement | undefined {
  const main = shownMain();
  return ready(headingsOfScreen(main)[0] ?? main);
}

/** Lets something take the focus that is no control. */
export function ready<P extends HTMLElement | undefined>(place: P): P {
  if (place && !place.hasAttribute('tabindex')) place.tabIndex = -1;
  return place;
}
