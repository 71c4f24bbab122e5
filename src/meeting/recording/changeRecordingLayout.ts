/*
 * Defines the command that opens the recording layout modal. It is offered to moderators only, and
 * its look is worked out from the feature flags and the participant store.
 */
import { Features } from '@/core/features';
import { Command } from '@/meeting/commands/Command';
import { InCallModalActions, ParticipantStore } from '@/meeting/state';

/** The choice of pictures that recordings and streams of this meeting show. */
export const changeRecordingLayout = new Command({
  follows: [ParticipantStore, Features],
  look() {
    // Either feature will do, so streaming without video recording still offers the layout.
    const hasPicture =
      Features.enabled('FEATURE_FLAG_RECORDING_VIDEO') || Features.enabled('FEATURE_FLAG_STREAMING');
    if (!hasPicture || !ParticipantStore.isCurrentModerator()) return undefined;
    return {
      icon: 'recorder-layout',
      label: 'button_bar.recording_layout',
      tooltip: 'button_bar.recording_layout.tooltip',
      isPossible: true,
    };
  },
  run: InCallModalActions.showUpdateRecordingLayout,
});
