import { Features } from '@/core/features';
import { Command } from '@/meeting/commands/Command';
import { isWaiting } from '@/meeting/commands/participants/rights';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';
import { BreakoutAdminActions } from './BreakoutAdminActions';

const hasRoomsForTwo = () =>
  Features.enabled('FEATURE_FLAG_INSTANT_BREAKOUT') || Features.enabled('FEATURE_FLAG_EVENT_CONFERENCES');

/** Takes a participant along into a room for two, also from in front of the door. */
export const meetOneOnOne = new Command<number>({
  follows: [ParticipantStore, ConferenceCall, Features],
  look(id) {
    const one = ParticipantStore.get(id);
    // A telephone stays where it is, and from a room beside the meeting only those can be fetched who wait at its door.
    const isNear = isWaiting(one) || (one?.activeHuman && !ConferenceCall.get('is_breakout'));
    const canCome = isNear && !one?.isPhone && !one?.isCurrent;
    if (!canCome || !ParticipantStore.isCurrentModerator() || !hasRoomsForTwo()) return undefined;
    const { regular_breakout_open: isOpen, breakout_closing: isClosing } = ConferenceCall.get();
    return {
      icon: 'one-on-one',
      label: 'participants.one_on_one',
      tooltip: isOpen || isClosing ? 'participants.instant_breakout.disabled' : undefined,
      isPossible: !isOpen && !isClosing,
    };
  },
  run(id) {
    const { is_breakout: isBreakout, id: ownRoom } = ConferenceCall.get();
    const primary = ConferenceCall.getPrimaryId();
    const person = ParticipantStore.get(id)?.person_id;
    if (primary) void BreakoutAdminActions.oneOnOne(primary, (isBreakout && ownRoom) || null, person);
  },
});
