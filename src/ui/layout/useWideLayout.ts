import { useSyncExternalStore } from 'react';
import { SCREEN_MD_MIN } from '@/core/constants';
import { followMedia } from './followMedia';

const wide = followMedia(`(min-width: ${SCREEN_MD_MIN}px)`);

/** Whether a menu and its screen stand side by side, and the page scrolls in an element of its own. */
export const useWideLayout = (): boolean => useSyncExternalStore(...wide);
