import { useStore } from '@/core/dispatcher';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';
import { Alert } from '@/ui/alert/Alert';
import { Text } from '@/ui/text';

/** Whether the service has what it films meetings with. */
export const useRecorder = () => useStore(ConferenceCall, () => !ConferenceCall.get('recorder_missing'));

/** Notes for a host before the meeting is filmed: that it can't be, or who can listen through the recorder. */
export function RecorderNotes() {
  const hasRecorder = useRecorder();
  const wasFull = useStore(ConferenceCall, () => ConferenceCall.get('recorder_full') === true);
  const isEncrypted = useStore(ParticipantStore, () => ParticipantStore.getCurrent()?.e2ee_enabled === true);
  return (
    <>
      <Alert open={!hasRecorder} type="error" message={<Text id="recording_popover.no_recorder" />} />
      <Alert open={wasFull} type="info" message={<Text id="button_bar.recording_tooltip.full" />} />
      {isEncrypted && hasRecorder && (
        <p className="small">
          <Text id="recording_popover.encrypted" />
        </p>
      )}
    </>
  );
}
