import { SidebarTab } from '@/core/constants';
import { Features } from '@/core/features';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';
import type { CommandLook } from './Command';
import { togglePanel } from './togglePanel';

/** Who needs an answer, from a raised hand or at the door; else how many there are, for whoever may see them. */
function countPeople(): Pick<CommandLook, 'badge' | 'isWaiting' | 'count'> {
  const isModerator = ParticipantStore.isCurrentModerator();
  const hands = ParticipantStore.getHandRaisedCount();
  const atTheDoor = isModerator ? ParticipantStore.getWaitingRoomCount() : 0;
  if (hands || atTheDoor) return { badge: hands || atTheDoor, isWaiting: true };
  const present = ParticipantStore.getActiveParticipantCount();
  // Set for the audience of a webinar alone: what its host lets it know.
  const audience = ConferenceCall.get('webinar_options');
  if (audience?.show_attendee_count) return { count: present + ParticipantStore.getToldAttendeeCount() };
  const isSecret = ConferenceCall.isPresentationMode() && !isModerator;
  if (isSecret || !Features.enabled('FEATURE_FLAG_SHOW_PARTICIPANT_COUNT')) return {};
  return { count: present + (audience ? 0 : ParticipantStore.getStreamingAttendeesCount()) };
}

/** Who is here. */
export const toggleParticipants = togglePanel(SidebarTab.PARTICIPANT_LIST, (_, isOpen) => {
  if (!Features.enabled('FEATURE_FLAG_PARTICIPANT_LIST')) return undefined;
  const isHandUp = ParticipantStore.getHandRaisedCount() > 0;
  const toggle = isOpen ? 'button_bar.hide_participants_list' : 'button_bar.show_participants_list';
  return {
    icon: 'users',
    label: 'button_bar.participants',
    tooltip: isHandUp ? 'button_bar.participants_hand_raised' : toggle,
    ...countPeople(),
  };
});
