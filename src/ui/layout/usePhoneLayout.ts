import { useSyncExternalStore } from 'react';
import { PHONE_LAYOUT } from './breakpoints';
import { followMedia } from './followMedia';

const phone = followMedia(PHONE_LAYOUT);

/** Whether the window has room for one column alone. */
export const usePhoneLayout = (): boolean => useSyncExternalStore(...phone);
