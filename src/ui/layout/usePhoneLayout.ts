import { useSyncExternalStore } from 'react';
import { PHONE_LAYOUT } from './breakpoints';

const query = window.matchMedia(PHONE_LAYOUT);
const follow = (change: () => void) => {
  query.addEventListener('change', change);
  return () => query.removeEventListener('change', change);
};

/** Whether the window has room for one column alone. */
export const usePhoneLayout = (): boolean => useSyncExternalStore(follow, () => query.matches);
