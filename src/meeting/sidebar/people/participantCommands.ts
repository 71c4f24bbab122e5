import { meetOneOnOne } from '@/meeting/breakout/meetOneOnOne';
import {
  type Command,
  removeParticipant,
  sendToWaitingRoom,
  switchToVideo,
  toggleHand,
  toggleModerator,
  togglePin,
  toggleSpotlight,
  unblockParticipant,
} from '@/meeting/commands';

/** What can be done with somebody, as their menu in the list offers it. */
export const participantCommands: readonly Command<number>[] = [
  toggleHand,
  toggleModerator,
  toggleSpotlight,
  togglePin,
  meetOneOnOne,
  sendToWaitingRoom,
  switchToVideo,
  unblockParticipant,
  removeParticipant,
];
