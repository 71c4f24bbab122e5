import { useEffect, useState } from 'react';
import { fittingFiles } from '@/chat';
import { sliceStore, useShallowEqualSelector } from '@/core/slices';
import { type DriveFile, participantFiles } from '@/drive';
import { errorText } from '@/locales';
import { ConferenceCall } from '@/meeting/state';
import { DropZone } from '@/ui/drop/DropZone';
import { Radio } from '@/ui/form/Radio';
import { ConfirmModal, ModalActions } from '@/ui/modal';
import { Text } from '@/ui/text';
import { presentFile } from './presentFile';

async function bring(files: readonly File[]): Promise<void> {
  const fitting = await fittingFiles(files);
  if (fitting.length === 0) return;
  const createParams = {
    content_library: false,
    participant_id: ConferenceCall.getParticipantId(),
    conference_call_id: ConferenceCall.get('id'),
  };
  await sliceStore.dispatch(participantFiles.uploadFiles({ files: fitting, createParams }));
}

const isReady = ({ uploaded, isPresentable }: DriveFile) => Boolean(uploaded) && isPresentable;

/** How far a file is, or why it can't be shown. */
function State({ file }: { file: DriveFile }) {
  const { uploaded, uploadFailed, uploadPercentage = 0, presentation_status } = file;
  if (uploadFailed) return <Text id="drive_file.failed" />;
  if (!uploaded && uploadPercentage < 100)
    return <Text id="drive_file.uploading_percentage" values={{ percent: uploadPercentage }} />;
  if (!uploaded || presentation_status === 'processing') return <Text id="drive_file.processing" />;
  return (
    <Text
      id={presentation_status === 'failed' ? 'docshare.processing.failed' : 'present_file_modal.unsupported'}
    />
  );
}

/** Asks which file to show to all: one that the viewer has brought into this meeting, or a new one. */
export function PresentFileModal() {
  const files = useShallowEqualSelector(participantFiles.getAll());
  const failure = useShallowEqualSelector(participantFiles.getRequestErrorMessage('uploadFiles'));
  const [chosenId, choose] = useState<number>();
  useEffect(() => {
    const participant_id = ConferenceCall.getParticipantId();
    void sliceStore.dispatch(participantFiles.fetch({ participant_id }));
    return () => void sliceStore.dispatch(participantFiles.clearRequests());
  }, []);
  // what was brought last is what people want to show
  const chosen = files.find((file) => file.id === chosenId && isReady(file)) ?? files.find(isReady);
  return (
    <ConfirmModal
      title={<Text id="present_file_modal.title" />}
      onCancel={ModalActions.hide}
      confirm={<Text id="present_file_modal.present" />}
      disabledConfirm={!chosen}
      onConfirm={() => {
        ModalActions.hide();
        if (chosen) presentFile(chosen);
      }}
    >
      <div className="stack">
        <DropZone
          multiple
          icon="file-picture"
          title={<Text id="drive.drag_files" />}
          note={<Text id="present_file_modal.kinds" />}
          browse={<Text id="drive.browse_computer" />}
          onDrop={(dropped) => {
            choose(undefined);
            void bring(dropped);
          }}
        />
        {failure && (
          <p className="small" role="alert">
            <Text id={errorText(failure.id)} />
          </p>
        )}
        {files.length > 0 && (
          <fieldset className="present-file__list fs-exclude">
            <legend className="unseen">
              <Text id="present_file_modal.files" />
            </legend>
            {files.map((file) => (
              <Radio
                key={file.id}
                name="presented-file"
                checked={file === chosen}
                disabled={!isReady(file)}
                onChange={() => choose(file.id)}
                note={!isReady(file) && <State file={file} />}
              >
                {file.filename}
              </Radio>
            ))}
          </fieldset>
        )}
      </div>
    </ConfirmModal>
  );
}
