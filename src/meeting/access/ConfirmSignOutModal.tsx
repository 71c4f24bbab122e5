import { InCallModalActions } from '@/meeting/state';
import { AccountActions } from '@/session/account';
import { ConfirmModal } from '@/ui/modal';
import { Text } from '@/ui/text';

/** Signing out leaves the meeting. */
export const ConfirmSignOutModal = () => (
  <ConfirmModal
    size="xsmall"
    title={<Text id="confirm_sign_out_modal.title" />}
    cancel={<Text id="buttons.cancel" />}
    onCancel={InCallModalActions.hideConfirmSignOut}
    confirm={<Text id="buttons.sign_out" />}
    onConfirm={() => void AccountActions.signOut()}
  >
    <Text id="confirm_sign_out_modal.body" />
  </ConfirmModal>
);
