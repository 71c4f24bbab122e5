/*
 * Asks for confirmation before the meeting goes to `CONVERSATION_MODE`. Unlike the dialog for
 * muting it offers no choice, so it needs no state.
 */
import { ConferenceMode } from '@/core/constants';
import { InCallModalActions, ParticipantActions } from '@/meeting/state';
import { ConfirmModal } from '@/ui/modal';
import { Text } from '@/ui/text';

const { hideUnmuteAll: hide } = InCallModalActions;

export function UnmuteAllModal() {
  const unmute = () => {
    // One mode is set for the meeting, not one change for each participant. The dialog closes
    // right after, without waiting for an outcome.
    ParticipantActions.changeMuteMode(ConferenceMode.CONVERSATION_MODE);
    hide();
  };
  return (
    <ConfirmModal
      size="xsmall"
      title={<Text id="unmute_all_modal.header" />}
      cancel={<Text id="buttons.cancel" />}
      onCancel={hide}
      confirm={<Text id="unmute_all_modal.unmute_all" />}
      onConfirm={unmute}
    >
      <div className="stack">
        <p>
          <Text id="unmute_all_modal.body" />
        </p>
        <p className="quiet">
          <Text id="unmute_all_modal.body.warning" />
        </p>
      </div>
    </ConfirmModal>
  );
}
