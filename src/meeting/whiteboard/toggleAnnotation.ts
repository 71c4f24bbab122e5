/*
 * Describes the button for drawing over shared content and acts on its press. look() returns
 * nothing while a condition fails, otherwise its present state; run() asks the store again and
 * starts or stops.
 */
import { Features } from '@/core/features';
import { Command } from '@/meeting/commands/Command';
import { ConferenceCall, ParticipantStore, Presentations } from '@/meeting/state';
import { rememberOpener } from './boardOpener';
import { canDrawHere, mayDraw } from './mayDraw';
import { WhiteboardActions } from './WhiteboardActions';
import { WhiteboardStore } from './WhiteboardStore';

/** A camera is drawn on while everybody looks at it. */
const hasMedium = () => {
  // A camera counts only while a participant is spotlighted; other media count as soon as there is
  // one.
  const medium = WhiteboardStore.getAnnotationMedium();
  return medium === 'camera'
    ? Boolean(ConferenceCall.get('spotlighted_participant_id'))
    : medium !== undefined;
};

/** Takes up the pen over what the stage shows, and puts it down. What was drawn stays. */
export const toggleAnnotation = new Command({
  follows: [WhiteboardStore, Features, ParticipantStore, ConferenceCall, Presentations],
  look() {
    const isOffered =
      hasMedium() &&
      Presentations.getActive() !== 'whiteboard' &&
      Features.enabled('FEATURE_FLAG_WHITEBOARD') &&
      mayDraw() &&
      canDrawHere();
    if (!isOffered) return undefined;
    const isOn = WhiteboardStore.isAnnotationActive();
    // Whatever isn't a document gets the words for a shared screen, a camera included.
    const medium = Presentations.isActive('document') ? 'docshare' : 'screenshare';
    return {
      icon: 'pencil',
      label: 'annotation.draw',
      tooltip: `annotation.${medium}.tooltip_${isOn ? 'stop' : 'start'}`,
      state: isOn ? 'open' : 'closed',
      isPossible: true,
    };
  },
  run() {
    if (WhiteboardStore.isAnnotationActive()) return WhiteboardActions.stopAnnotation();
    // Only starting notes the opener; the branch that stops has already returned.
    rememberOpener();
    return WhiteboardActions.startAnnotation();
  },
});
