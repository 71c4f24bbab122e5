/*
 * Commands with which moderators answer people at the door, singly or all together. For one
 * person, the same test decides whether the command is offered and whether it worked: once they no
 * longer stand there, the command vanishes and the wait ends.
 */
import { ParticipantActions, ParticipantStore } from '@/meeting/state';
import { Command, type CommandDefinition } from '../Command';
import { isTurnedAway, isWaiting } from './rights';
import { sayNoEffect } from './sayNoEffect';

const waits = (id: number) => isWaiting(ParticipantStore.get(id));

/** A moderator's answer to one person who wants to come in. */
const answer = (
  look: Pick<ReturnType<CommandDefinition<number>['look']> & object, 'icon' | 'label'>,
  run: (id: number) => void,
  isOpen = waits,
) =>
  new Command<number>({
    follows: [ParticipantStore],
    look: (id) =>
      ParticipantStore.isCurrentModerator() && isOpen(id) ? { ...look, isPossible: true } : undefined,
    outcome: isOpen,
    onSilence: sayNoEffect,
    run,
  });

/**
 * Also open for somebody turned away, so a denial can be taken back; turnAway is offered only for
 * those still waiting.
 */
export const letIn = answer(
  { icon: 'check', label: 'participant_list.allow_entry' },
  ParticipantActions.waitingRoomAllow,
  (id) => waits(id) || isTurnedAway(ParticipantStore.get(id)),
);
export const turnAway = answer(
  { icon: 'remove', label: 'participant_list.deny_entry' },
  ParticipantActions.waitingRoomDeny,
);

/** Opens the door to everybody, or to those who have said something about themselves. */
export const letAllIn = new Command<'all' | 'screened'>({
  follows: [ParticipantStore],
  look: (whom) =>
    ParticipantStore.isCurrentModerator() && ParticipantStore.getWaitingRoomCount() > 0
      ? {
          icon: 'users',
          label: whom === 'all' ? 'participant_list.admit_all' : 'participant_list.admit_screened_only',
          isPossible: true,
        }
      : undefined,
  outcome: ParticipantStore.getWaitingRoomCount,
  // The subject here is "all" or "screened" and no person's id, so the message names nobody.
  onSilence: () => sayNoEffect(),
  run: (whom) => ParticipantActions.waitingRoomAllowAll(whom === 'screened', false),
});
