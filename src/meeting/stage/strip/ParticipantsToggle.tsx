import { ElementId } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { FullScreenActions, FullScreenStore, SidebarActions, SidebarStore } from '@/meeting/state';
import { Icon } from '@/ui/icon/Icon';
import { useMessage } from '@/ui/text';

const docked = {
  icons: { hide: 'chevron-left', show: 'chevron-right' },
  hide: SidebarActions.hideLeftSidebar,
  show: SidebarActions.showLeftSidebar,
} as const;
const below = {
  icons: { hide: 'chevron-down', show: 'chevron-up' },
  hide: FullScreenActions.setExpanded,
  show: FullScreenActions.exitExpanded,
} as const;

/** Gives the stage the room of the tiles beside it, and back. */
export function ParticipantsToggle({ dockLeft = false }: { dockLeft?: boolean }) {
  const say = useMessage();
  const isOpen = useStore(SidebarStore, SidebarStore.isLeftSidebarOpen);
  const isExpanded = useStore(FullScreenStore, FullScreenStore.isExpanded);
  const isShown = dockLeft ? isOpen : !isExpanded;
  const { icons, hide, show } = dockLeft ? docked : below;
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
