/*
 * Lets the viewer edit how people and a presentation are laid out in recordings. Both values start
 * from the call's current settings and are edited locally, so cancelling sends nothing. Saving
 * turns the pair into fields for a single update and closes the modal without waiting for an
 * answer.
 */
import { useStore } from '@/core/dispatcher';
import { ConferenceCall, InCallModalActions, ParticipantActions } from '@/meeting/state';
import { LayoutPickers, layoutFields } from '@/recordings/layout';
import { useEdited } from '@/ui/form/useEdited';
import { ConfirmModal } from '@/ui/modal';
import { Text } from '@/ui/text';

const { hideUpdateRecordingLayout: hide } = InCallModalActions;

/** Chooses the layout of this meeting's recordings. One that runs follows at once. */
export function RecordingLayoutModal() {
  const [layout, setLayout] = useEdited(
    useStore(ConferenceCall, () => ConferenceCall.getRecordDefaultType()),
  );
  const [presentation, setPresentation] = useEdited(
    useStore(ConferenceCall, () => ConferenceCall.getRecordPresentationType()),
  );
  // Decides only whether the note about live changes is shown; saving takes the same path either
  // way.
  const isFilmed = useStore(
    ConferenceCall,
    () => ConferenceCall.isRecording() || ConferenceCall.isStreaming(),
  );
  return (
    <ConfirmModal
      size="medium"
      title={<Text id="button_bar.recording_layout" />}
      cancel={<Text id="buttons.cancel" />}
      onCancel={hide}
      confirm={<Text id="buttons.save" />}
      onConfirm={() => {
        ParticipantActions.updateRecordingLayout(layoutFields(layout, presentation));
        hide();
      }}
    >
      <div className="stack">
        <LayoutPickers
          layout={layout}
          presentation={presentation}
          onChange={(people, presented) => {
            // The pickers report both values on a change, so both are set together and the pair
            // stays in step.
            setLayout(people);
            setPresentation(presented);
          }}
        />
        {isFilmed && (
          <p className="small">
            <Text id="settings.recording.apply_live" />
          </p>
        )}
      </div>
    </ConfirmModal>
  );
}
