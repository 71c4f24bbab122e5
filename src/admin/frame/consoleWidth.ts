import { useSyncExternalStore } from 'react';
import { SCREEN_MD_MIN } from '@/core/constants';

/** From here on the menu and a screen stand side by side, else one after the other. */
const wide = window.matchMedia(`(min-width: ${SCREEN_MD_MIN}px)`);

function follow(redraw: () => void) {
  wide.addEventListener('change', redraw);
  return () => wide.removeEventListener('change', redraw);
}

export const useIsWide = () => useSyncExternalStore(follow, () => wide.matches);
