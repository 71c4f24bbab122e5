const isSeen = (place: Element) => place.checkVisibility();

/** What people look at now; nothing while it is on its way. */
const shownMain = () => {
  const main = [...document.querySelectorAll<HTMLElement>('main')].find(isSeen);
  return main?.querySelector('[aria-busy="true"]') ? undefined : main;
};

/** The page's one heading, once its screen has come. */
export const headingOfScreen = (main = shownMain()) =>
  main && [...main.querySelectorAll<HTMLElement>('h1')].find(isSeen);

/** Where a new screen begins, ready to take the focus: a screen reader says its heading. */
export function startOfScreen(): HTMLElement | undefined {
  const main = shownMain();
  const start = headingOfScreen(main) ?? main;
  if (start && !start.hasAttribute('tabindex')) start.tabIndex = -1;
  return start;
}
