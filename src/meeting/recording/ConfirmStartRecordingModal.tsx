/*
 * Puts a question before startRecording: the options come in as a prop and go on unchanged once
 * the viewer confirms.
 */
import { InCallModalActions, ParticipantActions, type RecordingOptions } from '@/meeting/state';
import { ConfirmModal } from '@/ui/modal';
import { Text, useMessage } from '@/ui/text';

const { hideConfirmStartRecording: hide } = InCallModalActions;

/** Asks before a recording or a live stream begins. */
export function ConfirmStartRecordingModal({ options }: { options: RecordingOptions }) {
  const say = useMessage();
  // A prefix for the title, confirm and message ids, so both kinds need all three.
  const kind = options.stream ? 'confirm_start_streaming_modal' : 'confirm_start_recording_modal';
  const start = () => {
    // Not awaited: the modal closes at once, so the failure text goes along, already translated.
    void ParticipantActions.startRecording(options, say('button_bar.recording_tooltip.failed'));
    hide();
  };
  return (
    <ConfirmModal
      size="xsmall"
      title={<Text id={`${kind}.title`} />}
      cancel={<Text id="buttons.cancel" />}
      onCancel={hide}
      confirm={<Text id={`${kind}.confirm`} />}
      onConfirm={start}
    >
      <Text id={`${kind}.message`} />
    </ConfirmModal>
  );
}
