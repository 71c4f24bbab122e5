import type { ReactNode } from 'react';
import { ButtonBarItem } from '@/ui/control-bar';
import { Menu } from '@/ui/menu';
import { PopoverAnchor } from '@/ui/popover';

/** What has no place in the bar. */
export const MoreMenuButton = ({ children }: { children: ReactNode }) => (
  <PopoverAnchor placement="top start">
    <ButtonBarItem icon="ellipsis-h" label="button_bar.more" />
    <Menu>{children}</Menu>
  </PopoverAnchor>
);
