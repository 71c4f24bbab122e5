import { createContext, type PointerEvent, useContext } from 'react';

/** Put on a control, they keep all controls there while the pointer rests on it. */
export interface HoverLock {
  readonly onPointerEnter?: (event: PointerEvent) => void;
  readonly onPointerLeave?: (event: PointerEvent) => void;
}

export const HoverLockContext = createContext<HoverLock>({});
export const useHoverLock = () => useContext(HoverLockContext);
