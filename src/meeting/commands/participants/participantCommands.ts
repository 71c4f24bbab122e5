import { meetOneOnOne } from '@/meeting/breakout/meetOneOnOne';
import type { Command } from '../Command';
import { removeParticipant } from './removeParticipant';
import { sendToWaitingRoom } from './sendToWaitingRoom';
import { switchToVideo } from './switchToVideo';
import { toggleHand } from './toggleHand';
import { toggleModerator } from './toggleModerator';
import { togglePin } from './togglePin';
import { toggleSpotlight } from './toggleSpotlight';
import { unblockParticipant } from './unblockParticipant';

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
