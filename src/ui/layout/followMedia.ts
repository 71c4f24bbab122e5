import { inLetters } from './inLetters';

/** Whether the window fits a media query, in the form in which `useSyncExternalStore` reads it. */
export function followMedia(query: string) {
  const media = window.matchMedia(inLetters(query));
  const follow = (redraw: () => void) => {
    media.addEventListener('change', redraw);
    return () => media.removeEventListener('change', redraw);
  };
  return [follow, () => media.matches] as const;
}
