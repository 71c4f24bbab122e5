/*
 * Describes the button for the meeting's shared board and acts on its press. Both look() and run()
 * go by what the stage shows, so the label and the effect of a press agree.
 */
import { Features } from '@/core/features';
import { Command } from '@/meeting/commands/Command';
import { isCallForTwo } from '@/meeting/commands/isCallForTwo';
import { takeStage } from '@/meeting/commands/takeStage';
import { ConferenceCall, ParticipantStore, Presentations } from '@/meeting/state';
import { rememberOpener } from './boardOpener';
import { canDrawHere, mayDraw } from './mayDraw';
import { WhiteboardActions } from './WhiteboardActions';
import { WhiteboardStore } from './WhiteboardStore';

/**
 * In a conversation the board is offered even with the feature flag off.
 */
const hasFeature = () => Features.enabled('FEATURE_FLAG_WHITEBOARD') || ConferenceCall.isConversationMode();

/** A document that is shown lies over an open board. */
const isSeen = () => Presentations.getActive() === 'whiteboard';

/** Opens the meeting's board for everybody, and closes it. What is on it stays. */
export const toggleWhiteboard = new Command({
  follows: [WhiteboardStore, Features, ParticipantStore, ConferenceCall, Presentations],
  look() {
    if (!hasFeature() || !mayDraw() || !canDrawHere() || isCallForTwo()) return undefined;
    // While a document covers an open board this is false, so the button offers to show the board,
    // and a press takes the stage instead of closing it.
    const isOpen = isSeen();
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
    if (isSeen()) return WhiteboardActions.disableSharedWhiteboard();
    rememberOpener();
    // The action is passed on uncalled; takeStage receives it as a function.
    return takeStage(WhiteboardActions.enableSharedWhiteboard);
  },
});
