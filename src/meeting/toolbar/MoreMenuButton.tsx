/*
 * Draws the button for the menu of leftover slots, with a badge when one of the commands inside
 * has news.
 */
import { useMemo } from 'react';
import { ButtonBarItem } from '@/ui/control-bar';
import { Menu } from '@/ui/menu';
import { PopoverAnchor } from '@/ui/popover';
import type { BarSlot } from './barSlots';
import { CommandItem } from './CommandItem';
import { useMenuNews } from './useMenuNews';

/** What has no place in the bar. */
export function MoreMenuButton({ slots }: { slots: readonly BarSlot[] }) {
  // The slots arrive as a new array whenever the bar is drawn. Joined keys compare by value, so
  // useMenuNews gets the same list of commands until a slot comes, goes or changes its place.
  const keys = slots.map(({ key }) => key).join();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the same keys are the same commands
  const commands = useMemo(() => slots.map(({ command }) => command), [keys]);
  const news = useMenuNews(commands);
  return (
    <PopoverAnchor placement="top start">
      <ButtonBarItem
        icon="ellipsis-h"
        label="button_bar.more"
        badge={news !== undefined}
        isWaiting={news === 'waiting'}
      />
      <Menu>
        {slots.map(({ key, command }) => (
          <CommandItem key={key} command={command} />
        ))}
      </Menu>
    </PopoverAnchor>
  );
}
