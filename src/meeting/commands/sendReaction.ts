import { ChatActions, type Reaction } from '@/chat';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';
import { Command } from './Command';
import { isCallForTwo } from './isCallForTwo';

/** Lets a sign float over the viewer's picture. It travels as a message to everybody, marked with a "+". */
export const sendReaction = new Command<Reaction | undefined>({
  follows: [ConferenceCall, ParticipantStore],
  look: () =>
    ConferenceCall.get('main_chat_room_id') && !isCallForTwo()
      ? { icon: 'face-smile', label: 'button_bar.send_reaction', isPossible: true }
      : undefined,
  run(sign) {
    const own = ParticipantStore.getCurrent();
    const roomID = ConferenceCall.get('main_chat_room_id');
    if (!own || !roomID || !sign) return;
    ChatActions.sendMessage(`+${sign}`, {
      roomID,
      currentPersonId: own.person_id ?? undefined,
      currentPersonName: own.name,
      isTeamChat: false,
    });
  },
});
