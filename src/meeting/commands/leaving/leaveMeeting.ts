import { Features } from '@/core/features';
import { ConferenceCall, InCallModalActions, ParticipantStore } from '@/meeting/state';
import { Organization } from '@/session/organization';
import { Command } from '../Command';

/** Whether the viewer may end the meeting for everybody; otherwise they only leave. */
const canEnd = () =>
  ParticipantStore.isCurrentModerator() &&
  !ConferenceCall.get('is_breakout') &&
  !Organization.isWatchParty() &&
  !Features.enabled('FEATURE_FLAG_WATCH_PARTY_TESTER');

/** Asks before anybody is gone. */
export const leaveMeeting = new Command({
  follows: [ParticipantStore, ConferenceCall, Organization, Features],
  look: () => ({
    icon: 'remove',
    label: 'button_bar.leave',
    tooltip: canEnd() ? 'button_bar.end_tooltip' : 'button_bar.leave_tooltip',
    state: 'leave',
    isPossible: true,
  }),
  run: () =>
    canEnd() ? InCallModalActions.showConfirmEndConference() : InCallModalActions.showConfirmLeaveCall(),
});
