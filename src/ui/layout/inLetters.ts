const LETTER = 16;

/**
 * A media query whose lengths grow with the text size that people choose in their browser: "640px" becomes "40em". With
 * letters twice as large a window has room for half as much, and gets the page of a window half as wide.
 */
export const inLetters = (query: string): string =>
  query.replaceAll(/([\d.]+)px/g, (_, pixels: string) => `${Number(pixels) / LETTER}em`);

/** How wide a window is, in the pixels that it would have with letters of the usual size. */
export const roomIn = (view: Window): number =>
  (view.innerWidth * LETTER) /
  (Number.parseFloat(view.getComputedStyle(view.document.documentElement).fontSize) || LETTER);
