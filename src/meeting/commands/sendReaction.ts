import { ChatActions } from '@/chat';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';
import { Command } from './Command';
import { isCallForTwo } from './isCallForTwo';

/** Signs that float over the picture of the person who gives them, with their names. */
export const REACTIONS = [
  ['thumbs-up', '👍'],
  ['face-thinking', '🤔'],
  ['face-hushed', '😯'],
  ['face-sad-sweat', '😓'],
  ['thumbs-down', '👎'],
  ['hands-clapping', '👏'],
  ['heart', '❤️'],
  ['face-smile', '🙂'],
  ['party-horn', '🎉'],
  ['face-grin-tears', '😂'],
] as const;
export type Reaction = (typeof REACTIONS)[number][1];

/** A reaction travels as a message to everybody, marked with a "+". */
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
