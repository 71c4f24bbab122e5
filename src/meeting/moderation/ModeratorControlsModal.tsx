import { InCallModalActions } from '@/meeting/state';
import { Button } from '@/ui/button/Button';
import { Modal, ModalBody, ModalFooter, ModalHeader, ModalTitle } from '@/ui/modal';
import { Text } from '@/ui/text';
import { LockControls } from './LockControls';
import { MuteModePanel } from './MuteModePanel';

/** All that is for moderators alone. */
export const ModeratorControlsModal = () => (
  <Modal size="small" onClose={InCallModalActions.hideModeratorControls}>
    <ModalHeader>
      <ModalTitle>
        <Text id="moderator_controls_modal.header.title" />
      </ModalTitle>
    </ModalHeader>
    <ModalBody className="stack">
      <LockControls />
      <MuteModePanel />
    </ModalBody>
    <ModalFooter>
      <Button look="tertiary" onClick={InCallModalActions.showMuteAll}>
        <Text id="button_bar.mute_all" />
      </Button>
      <Button look="tertiary" onClick={InCallModalActions.showUnmuteAll}>
        <Text id="button_bar.unmute_all" />
      </Button>
      <Button look="error" onClick={InCallModalActions.showConfirmEndConference}>
        <Text id="mod_controls.end_conference" />
      </Button>
    </ModalFooter>
  </Modal>
);
