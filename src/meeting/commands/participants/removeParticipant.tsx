import { Features } from '@/core/features';
import { KickParticipantModal } from '@/meeting/commands/participants/KickParticipantModal';
import { ParticipantStore } from '@/meeting/state';
import { ModalActions } from '@/ui/modal';
import { Command } from '../Command';
import { canSendAway, findPerson } from './rights';

/** Takes somebody out of the meeting, and keeps them out if that is wanted, after a question. */
export const removeParticipant = new Command<number>({
  follows: [ParticipantStore, Features],
  look(id) {
    const one = findPerson(id);
    if (!canSendAway(one) || !one.joined || one.blocked || !Features.enabled('FEATURE_FLAG_SHOW_KICK'))
      return undefined;
    return { icon: 'user-remove', label: 'participants.kick', isDangerous: true, isPossible: true };
  },
  run: (id) => ModalActions.show(<KickParticipantModal id={id} />),
});
