/*
 * Builds one command for both directions of a raised hand. `look` settles who may press it and
 * `run` reads `handRaised` again to pick the action.
 */
import { ConferenceCall, ParticipantActions, ParticipantStore } from '@/meeting/state';
import { Command } from '../Command';
import { isCallForTwo } from '../isCallForTwo';

/** A participant's hand: one's own goes up and down, somebody else's a moderator may take down. */
export const toggleHand = new Command<number>({
  follows: [ParticipantStore, ConferenceCall],
  look(id) {
    const one = ParticipantStore.get(id);
    if (!one || isCallForTwo()) return undefined;
    // With their hand down, others yield undefined even for a moderator, so raising is offered on
    // the viewer's own entry alone. That is why `raiseHand` in `run` needs no id.
    if (!one.isCurrent && !(one.handRaised && ParticipantStore.isCurrentModerator())) return undefined;
    return {
      icon: 'hand',
      label: one.handRaised ? 'participants.lower_hand' : 'participants.raise_hand',
      state: one.handRaised ? 'hand' : undefined,
      isPossible: true,
    };
  },
  run: (id) =>
    ParticipantStore.get(id)?.handRaised ? ParticipantActions.lowerHand(id) : ParticipantActions.raiseHand(),
});
