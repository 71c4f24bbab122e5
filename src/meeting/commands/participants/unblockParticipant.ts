/*
 * Builds a command offered for blocked participants whom the viewer has the right to send away.
 * The store's `blocked` flag serves both as the condition in `look` and as the outcome.
 */
import { Features } from '@/core/features';
import { ParticipantActions, ParticipantStore } from '@/meeting/state';
import { Command } from '../Command';
import { canSendAway } from './rights';
import { sayNoEffect } from './sayNoEffect';

/** Lets a person who was kept out come back. */
export const unblockParticipant = new Command<number>({
  follows: [ParticipantStore, Features],
  look(id) {
    const one = ParticipantStore.get(id);
    return canSendAway(one) && one.blocked
      ? { icon: 'add', label: 'participants.unblock', isPossible: true }
      : undefined;
  },
  // Gives undefined, not false, once the store doesn't know the id.
  outcome: (id) => ParticipantStore.get(id)?.blocked,
  onSilence: sayNoEffect,
  run: ParticipantActions.unblock,
});
