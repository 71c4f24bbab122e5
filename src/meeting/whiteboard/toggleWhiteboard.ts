import { Features } from '@/core/features';
import { Command } from '@/meeting/commands/Command';
import { isCallForTwo } from '@/meeting/commands/isCallForTwo';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';
import { rememberOpener } from './boardOpener';
import { canDrawHere, mayDraw } from './mayDraw';
import { WhiteboardActions } from './WhiteboardActions';
import { WhiteboardStore } from './WhiteboardStore';

const hasFeature = () => Features.enabled('FEATURE_FLAG_WHITEBOARD') || ConferenceCall.isConversationMode();

/** Opens the meeting's board for everybody, and closes it. What is on it stays. */
export const toggleWhiteboard = new Command({
  follows: [WhiteboardStore, Features, ParticipantStore, ConferenceCall],
  look() {
    if (!hasFeature() || !mayDraw() || !canDrawHere() || isCallForTwo()) return undefined;
    const isOpen = WhiteboardStore.isSharedWhiteboardActive();
    return {
      icon: 'whiteboard',
      label: 'whiteboard.draw',
      tooltip: isOpen ? 'whiteboard.hide_shared' : 'whiteboard.show_shared',
      state: isOpen ? 'open' : 'closed',
      badge: !isOpen && WhiteboardStore.sharedHasShapes(),
      isPossible: true,
    };
  },
  run() {
    if (WhiteboardStore.isSharedWhiteboardActive()) return WhiteboardActions.disableSharedWhiteboard();
    rememberOpener();
    return WhiteboardActions.enableSharedWhiteboard();
  },
});
