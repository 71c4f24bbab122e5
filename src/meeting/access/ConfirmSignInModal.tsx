import { InCallModalActions } from '@/meeting/state';
import { ConfirmModal } from '@/ui/modal';
import { signInAndReturn } from '@/ui/navigation';
import { Text } from '@/ui/text';

/** Signing in leaves the meeting, and comes back to it. */
export const ConfirmSignInModal = () => (
  <ConfirmModal
    size="xsmall"
    title={<Text id="confirm_sign_in_modal.title" />}
    cancel={<Text id="buttons.cancel" />}
    onCancel={InCallModalActions.hideConfirmSignIn}
    confirm={<Text id="buttons.sign_in" />}
    onConfirm={() => signInAndReturn()}
  >
    <Text id="confirm_sign_in_modal.body" />
  </ConfirmModal>
);
