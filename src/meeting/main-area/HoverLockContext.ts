import { createContext, type PointerEvent, useContext } from 'react';

/** Handlers for a control: all controls stay while the pointer rests on it. */
export interface HoverLock {
  readonly onPointerEnter?: (event: PointerEvent) => void;
  readonly onPointerLeave?: (event: PointerEvent) => void;
}

export const HoverLockContext = createContext<HoverLock>({});
export const useHoverLock = () => useContext(HoverLockContext);
