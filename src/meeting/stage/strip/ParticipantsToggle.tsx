/*
 * Draws one button that hides or shows the tiles, for two arrangements that keep this state in
 * different stores. The viewer's choice of a column decides which store is read and which actions
 * a press calls, while the place of the tiles decides only the chevrons.
 */
import { ElementId } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { FullScreenActions, FullScreenStore, SidebarActions, SidebarStore } from '@/meeting/state';
import { Icon } from '@/ui/icon/Icon';
import { useMessage } from '@/ui/text';

const column = { hide: SidebarActions.hideLeftSidebar, show: SidebarActions.showLeftSidebar };
/**
 * The sense is reversed here: an expanded stage means hidden tiles, so hiding sets the flag and
 * showing clears it.
 */
const row = { hide: FullScreenActions.setExpanded, show: FullScreenActions.exitExpanded };

const atLeft = { hide: 'chevron-left', show: 'chevron-right' } as const;
const below = { hide: 'chevron-down', show: 'chevron-up' } as const;

type Props = {
  /** The viewer has chosen the column, which a narrow window shows below the stage. */
  isColumn: boolean;
  isAtLeft: boolean;
};

/** Gives the stage the room of the tiles beside it, and back. */
export function ParticipantsToggle({ isColumn, isAtLeft }: Props) {
  const say = useMessage();
  // Both stores are read whatever the arrangement, as hooks can't depend on a condition.
  const isOpen = useStore(SidebarStore, SidebarStore.isLeftSidebarOpen);
  const isExpanded = useStore(FullScreenStore, FullScreenStore.isExpanded);
  const isShown = isColumn ? isOpen : !isExpanded;
  const { hide, show } = isColumn ? column : row;
  // A column shown below the stage still uses the sidebar's actions, but points down and up.
  const icons = isAtLeft ? atLeft : below;
  const label = say(isShown ? 'call_toolbar.hide_participants' : 'call_toolbar.show_participants');
  return (
    <div className="tiles__toggle">
      <button
        type="button"
        id={ElementId.TOGGLE_PARTICIPANTS}
        className="tiles__toggle-button"
        title={label}
        aria-label={label}
        onClick={isShown ? hide : show}
      >
        <Icon name={isShown ? icons.hide : icons.show} size="small" />
      </button>
    </div>
  );
}
