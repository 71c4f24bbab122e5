/*
 * Defines the command that opens the file chooser. It follows the share command and the features,
 * on which its look depends.
 */
import { Features } from '@/core/features';
import { share } from '@/meeting/commands';
import { Command } from '@/meeting/commands/Command';
import { late } from '@/ui/loading/late';
import { ModalActions } from '@/ui/modal';

/**
 * The modal's code is imported on demand, apart from this command.
 */
const PresentFileModal = late(async () => (await import('./PresentFileModal')).PresentFileModal);

/** Lets the viewer choose a document, a film or a sound for everybody. */
export const presentFiles = new Command({
  follows: [share, Features],
  look() {
    // Needs both the drive feature and a share command that is possible; otherwise look gives
    // undefined.
    const isOffered = Features.enabled('FEATURE_FLAG_DRIVE') && share.look()?.isPossible;
    return isOffered
      ? { icon: 'file-picture', label: 'share_button_popover.present_file', isPossible: true }
      : undefined;
  },
  run: () => ModalActions.show(<PresentFileModal />),
});
