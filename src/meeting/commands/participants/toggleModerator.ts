/*
 * Builds a command that moves a participant between the moderator role and the plain one. Label,
 * outcome and action all hang on the same `isModerator` flag, read from the store each time.
 */
import { Features } from '@/core/features';
import { ParticipantActions, ParticipantStore } from '@/meeting/state';
import { Command } from '../Command';
import { leads } from './rights';
import { sayNoEffect } from './sayNoEffect';

/** Whose meeting it is decides who leads it with them. */
export const toggleModerator = new Command<number>({
  follows: [ParticipantStore, Features],
  look(id) {
    const one = ParticipantStore.get(id);
    if (!one?.activeHuman || one.isCurrent || one.isOrganizer) return undefined;
    // Leading is not enough: a moderator who isn't the organizer gets undefined here.
    if (!leads() || !ParticipantStore.isCurrentOrganizer()) return undefined;
    return {
      icon: 'moderator',
      label: one.isModerator ? 'participants.make_participant' : 'participants.make_moderator',
      isPossible: true,
    };
  },
  outcome: (id) => ParticipantStore.get(id)?.isModerator,
  onSilence: sayNoEffect,
  // An id that has left the store reads as no moderator and goes to `makeModerator`.
  run: (id) =>
    ParticipantStore.get(id)?.isModerator
      ? ParticipantActions.makeParticipant(id)
      : ParticipantActions.makeModerator(id),
});
