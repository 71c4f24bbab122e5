import { Features } from '@/core/features';
import { ConferenceCall, ParticipantActions, ParticipantStore } from '@/meeting/state';
import { Command } from '../Command';
import { isHere } from './rights';

/** Keeps a participant on the viewer's own stage. While the host has put somebody there for all, nobody else may. */
export const togglePin = new Command<number>({
  follows: [ParticipantStore, ConferenceCall, Features],
  look(id) {
    const one = ParticipantStore.get(id);
    if (!isHere(one) || !one.activeHuman || !Features.enabled('FEATURE_FLAG_VIDEO')) return undefined;
    const isSpotlighted = Boolean(ConferenceCall.getSpotlightedParticipantId());
    const label = one.pinned ? 'participants.unpin_video' : 'participants.pin_video';
    return {
      icon: one.pinned ? 'pin-slash' : 'pin',
      label,
      tooltip: isSpotlighted ? 'participants.spotlight.disabled' : label,
      isPossible: !isSpotlighted,
    };
  },
  run: (id) =>
    ParticipantStore.get(id)?.pinned
      ? ParticipantActions.unpinParticipant(id)
      : ParticipantActions.pinParticipant(id),
});
