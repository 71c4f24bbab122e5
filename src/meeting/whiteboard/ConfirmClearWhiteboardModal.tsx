/*
 * Asks before a board is emptied: cancelling only hides the dialog, while confirming leaves the
 * hiding to `WhiteboardActions.clear`, which also tells the other participants.
 */
import { InCallModalActions } from '@/meeting/state';
import { ConfirmModal } from '@/ui/modal';
import { Text } from '@/ui/text';
import { WhiteboardActions } from './WhiteboardActions';

export function ConfirmClearWhiteboardModal({ id }: { id: string }) {
  return (
    <ConfirmModal
      role="alertdialog"
      size="xsmall"
      title={<Text id="confirm_clear_whiteboard_modal.title" />}
      cancel={<Text id="buttons.cancel" />}
      onCancel={InCallModalActions.hideConfirmClearWhiteboard}
      confirm={<Text id="whiteboard_controls.clear" />}
      confirmType="error"
      onConfirm={() => WhiteboardActions.clear(id)}
    >
      <p>
        <Text id="confirm_clear_whiteboard_modal.description" />
      </p>
    </ConfirmModal>
  );
}
