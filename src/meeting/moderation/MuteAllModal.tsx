/*
 * Asks for confirmation before everybody is muted, and turns the checkbox into one of two meeting
 * modes. Confirming sends that mode and closes the dialog; cancelling only closes it.
 */
import { useState } from 'react';
import { ConferenceMode } from '@/core/constants';
import { InCallModalActions, ParticipantActions } from '@/meeting/state';
import { Checkbox } from '@/ui/form/Checkbox';
import { ConfirmModal } from '@/ui/modal';
import { Text } from '@/ui/text';

const { hideMuteAll: hide } = InCallModalActions;
const { Q_AND_A_MODE, PRESENTATION_MODE } = ConferenceMode;

/** Silence, with or without a way out of it. */
export function MuteAllModal() {
  // A newly mounted dialog starts ticked, whatever was chosen the last time.
  const [mayUnmute, setMayUnmute] = useState(true);
  const mute = () => {
    // Ticked gives `Q_AND_A_MODE`, unticked `PRESENTATION_MODE`. The dialog then closes without
    // waiting for an outcome.
    ParticipantActions.changeMuteMode(mayUnmute ? Q_AND_A_MODE : PRESENTATION_MODE);
    hide();
  };
  return (
    <ConfirmModal
      size="xsmall"
      title={<Text id="mute_all_modal.header" />}
      cancel={<Text id="buttons.cancel" />}
      onCancel={hide}
      confirm={<Text id="mute_all_modal.mute_all" />}
      onConfirm={mute}
    >
      <div className="stack">
        <p>
          <Text id="mute_all_modal.body.message" />
        </p>
        <Checkbox checked={mayUnmute} onChange={() => setMayUnmute(!mayUnmute)}>
          <Text id="mute_all_modal.body.checkbox" />
        </Checkbox>
      </div>
    </ConfirmModal>
  );
}
