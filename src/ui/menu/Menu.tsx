import type { ReactNode } from 'react';
import { lateWindow } from '../popover/lateWindow';
import type { PopoverProps } from '../popover/Popover';

export type MenuProps = Pick<PopoverProps, 'open' | 'onClose' | 'className' | 'aria-label'> & {
  /** "signs" lays out emoji in rows of five. */
  kind?: 'signs';
  /** `MenuItem`, `MenuSection`, `MenuLine`. */
  children?: ReactNode;
};

/** What a trigger offers: arrow keys, first letters and Escape work. Stands in a `PopoverAnchor`. */
export const Menu = lateWindow<MenuProps>(async () => (await import('./MenuWindow')).MenuWindow);
