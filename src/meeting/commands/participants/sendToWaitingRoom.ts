/*
 * Builds a command whose subject is a participant id. `look` and `outcome` each fetch the
 * participant from the store again by that id, and `run` passes the id straight to the participant
 * actions.
 */
import { WaitingRoomStatus } from '@/core/constants';
import { Features } from '@/core/features';
import { ParticipantActions, ParticipantStore } from '@/meeting/state';
import { Command } from '../Command';
import { canSendAway } from './rights';
import { sayNoEffect } from './sayNoEffect';

/** Whoever came through the waiting room can be asked to go back there. */
export const sendToWaitingRoom = new Command<number>({
  follows: [ParticipantStore, Features],
  look(id) {
    const one = ParticipantStore.get(id);
    // Any waiting room status other than ADMITTED hides the command, even for somebody the viewer
    // could otherwise send away.
    if (!canSendAway(one) || one.waiting_room_status !== WaitingRoomStatus.ADMITTED || !one.activeHuman)
      return undefined;
    return {
      icon: 'arrow-alt-right',
      label: 'participants.send_back_to_waiting_room',
      isPossible: true,
    };
  },
  outcome: (id) => ParticipantStore.get(id)?.waiting_room_status,
  onSilence: sayNoEffect,
  run: ParticipantActions.sendToWaitingRoom,
});
