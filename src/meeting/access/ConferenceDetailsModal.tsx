import { InCallModalActions } from '@/meeting/state';
import { Modal } from '@/ui/modal';
import { ConferenceDetails } from '.';

const { hideConferenceDetails: hide, showConfirmSignIn, showConfirmSignOut } = InCallModalActions;

/** How others get into this meeting, and with which name and account the viewer is in it. */
export const ConferenceDetailsModal = () => (
  <Modal size="small" onClose={hide}>
    <ConferenceDetails onSignIn={showConfirmSignIn} onSignOut={showConfirmSignOut} />
  </Modal>
);
