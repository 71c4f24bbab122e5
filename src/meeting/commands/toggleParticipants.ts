import { SidebarTab } from '@/core/constants';
import { Features } from '@/core/features';
import { ParticipantStore } from '@/meeting/state';
import { togglePanel } from './togglePanel';

/** Who is here; the button says how many wait for an answer: at the door, or with their hand up. */
export const toggleParticipants = togglePanel(SidebarTab.PARTICIPANT_LIST, (_, isOpen) => {
  if (!Features.enabled('FEATURE_FLAG_PARTICIPANT_LIST')) return undefined;
  const hands = ParticipantStore.getHandRaisedCount();
  const atTheDoor = ParticipantStore.isCurrentModerator() ? ParticipantStore.getWaitingRoomCount() : 0;
  const toggle = isOpen ? 'button_bar.hide_participants_list' : 'button_bar.show_participants_list';
  return {
    icon: hands > 0 ? 'hand' : 'users',
    label: 'button_bar.participants',
    tooltip: hands > 0 ? 'button_bar.participants_hand_raised' : toggle,
    badge: hands || atTheDoor,
    isWaiting: true,
  };
});
