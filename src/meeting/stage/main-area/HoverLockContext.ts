import { createContext, useContext } from 'react';

/** Put on a control, they keep all controls there while the pointer rests on it. */
export interface HoverLock {
  readonly onMouseEnter?: () => void;
  readonly onMouseLeave?: () => void;
}

export const HoverLockContext = createContext<HoverLock>({});
export const useHoverLock = () => useContext(HoverLockContext);
