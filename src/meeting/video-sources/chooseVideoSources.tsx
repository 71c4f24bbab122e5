/*
 * Offers a moderator the dialog that chooses the room's cameras, as long as the multi-camera
 * feature is on. The dialog's code is fetched only when the command runs.
 */
import { Features } from '@/core/features';
import { Command } from '@/meeting/commands';
import { ParticipantStore } from '@/meeting/state';
import { ModalActions } from '@/ui/modal';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';

/** In a room with several cameras: which of them everybody sees. */
export const chooseVideoSources = new Command({
  follows: [Features, ParticipantStore],
  look: () =>
    Features.enabled('FEATURE_FLAG_MULTI_CAMERA') && ParticipantStore.isCurrentModerator()
      ? {
          icon: 'remote-control',
          label: 'button_bar.camera.sources',
          tooltip: 'button_bar.camera.sources.tooltip',
          isPossible: true,
        }
      : undefined,
  // The second handler gets only a failed import; an error from showing the dialog would not reach
  // it.
  run: () =>
    void import('./VideoSourceControls').then(
      ({ VideoSourceControls }) => ModalActions.show(<VideoSourceControls />),
      () => Toasts.error(<Text id="errors.generic_error" />),
    ),
});
