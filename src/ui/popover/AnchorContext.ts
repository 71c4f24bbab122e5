/*
 * Carries a trigger's state to what opens beside it: `PopoverAnchor` provides the value,
 * `lateWindow` and `PopoverWindow` read it, and both get null when no anchor stands around them.
 */
import { createContext, type RefObject, useContext } from 'react';

export type Placement = 'top' | 'bottom' | 'left' | 'right' | `${'top' | 'bottom'} ${'start' | 'end'}`;

/** What a trigger tells the popover that belongs to it. */
export interface Anchor {
  readonly triggerRef: RefObject<HTMLElement | null>;
  readonly triggerId: string;
  readonly isOpen: boolean;
  readonly close: () => void;
  readonly placement: Placement;
  readonly outsideClickIgnoreClass?: string;
}

export const AnchorContext = createContext<Anchor | null>(null);
export const useAnchor = () => useContext(AnchorContext);
