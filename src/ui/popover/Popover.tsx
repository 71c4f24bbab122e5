import type { ReactNode } from 'react';
import { lateWindow } from './lateWindow';

export type PopoverProps = {
  open?: boolean;
  onClose?: () => void;
  /** Presses outside don't close it, and reach what they meet. */
  persist?: boolean;
  /** Any click inside closes it, after what was clicked has done its work. */
  closeOnClick?: boolean;
  size?: 'auto' | 'xxsmall' | 'xsmall' | 'small' | 'medium' | 'large';
  role?: 'dialog' | 'menu' | 'presentation';
  /** The popover's name; without one the trigger's name is taken. */
  'aria-label'?: string;
  outsideClickIgnoreClass?: string;
  className?: string;
  onMouseEnter?: () => void;
  onMouseLeave?: () => void;
  children?: ReactNode;
};

/**
 * A window beside what opened it. Inside a `PopoverAnchor` it opens, stands and closes with its trigger; by itself
 * it stands beside the element that it is written in, while `open`.
 */
export const Popover = lateWindow<PopoverProps>(async () => (await import('./PopoverWindow')).PopoverWindow);
