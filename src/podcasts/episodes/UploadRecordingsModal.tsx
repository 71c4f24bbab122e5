import { useEffect, useRef, useState } from 'react';
import { RecordingUploadState } from '@/core/constants/recordings';
import { useStore } from '@/core/dispatcher';
import type { MessageId } from '@/locales';
import { RecordingAPI, RecordingStore, RecordingUploadChannel } from '@/recordings/list';
import { Account } from '@/session/account';
import { Alert } from '@/ui/alert/Alert';
import { Button } from '@/ui/button/Button';
import { Loading } from '@/ui/loading/Loading';
import { Modal, ModalBody, ModalFooter, ModalHeader, ModalTitle } from '@/ui/modal';
import { ProgressBar } from '@/ui/progress/ProgressBar';
import { Text, useIntl } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import './episodes.css';

type Props = {
  conferenceCallId: number;
  filesToAdd?: readonly File[];
  deleteRecordingIds?: readonly number[];
  returnToShow: () => void;
};

/** Deletes an episode's recordings that its host has taken out, then sends the new ones. */
export function UploadRecordingsModal({
  conferenceCallId,
  filesToAdd = [],
  deleteRecordingIds = [],
  returnToShow,
}: Props) {
  const { formatNumber } = useIntl();
  const [error, setError] = useState<MessageId>();
  const given = useRef({ filesToAdd, deleteRecordingIds, returnToShow });
  given.current.returnToShow = returnToShow;
  const upload = useStore(
    RecordingStore,
    () =>
      [
        RecordingStore.getUploadState(),
        RecordingStore.getUploadFileName(),
        RecordingStore.getUploadFileNumber(),
        RecordingStore.getUploadProgress(),
        RecordingStore.getFilesNotUploadedCount(),
        RecordingStore.getFileNamesNotUploaded(),
      ] as const,
    { event: 'RECORDING_UPLOAD_STATUS_UPDATE' },
  );
  const [state, fileName, fileNumber, progress, failedCount, filesNotUploaded] = upload;

  useEffect(() => {
    const { filesToAdd: files, deleteRecordingIds: ids } = given.current;
    const close = () => given.current.returnToShow();
    const send = () => (files.length ? void RecordingAPI.upload(conferenceCallId, files) : close());
    // a connection that comes back confirms anew: all of it has begun by then
    let hasBegun = false;
    const ends = [
      RecordingUploadChannel.listen('CHANNEL_CONNECTED', () => {
        if (hasBegun) return;
        hasBegun = true;
        if (ids.length) void RecordingAPI.deleteRecording(...ids);
        else send();
      }),
      RecordingUploadChannel.listen('CHANNEL_REJECTED', () => setError('errors.generic_error')),
      RecordingStore.listen('DELETE_DONE', send),
      RecordingStore.listen('ERROR', () => setError('upload_recordings_modal.delete_recordings_failed')),
      RecordingStore.listen('RECORDING_UPLOAD_COMPLETE', () => {
        Toasts.success(<Text id="upload_recordings_modal.success" />);
        close();
      }),
    ];
    RecordingStore.resetUploadState();
    RecordingAPI.subscribeToRecordingUploadChannel(conferenceCallId, Account.get('token') ?? '');
    return () => {
      for (const end of ends) end();
      RecordingAPI.unsubscribeToRecordingUploadChannel();
    };
  }, [conferenceCallId]);

  const isSending = !error && state === RecordingUploadState.UPLOADING;
  const hasFailed = !error && state === RecordingUploadState.FAILED;
  const label = {
    fileName,
    fileNumber: fileNumber + 1,
    totalFiles: RecordingStore.getUploadTotalFiles(),
  };
  return (
    <Modal size="small" {...(!isSending && { onClose: returnToShow })}>
      <ModalHeader>
        <ModalTitle>
          <Text id="upload_recordings_modal.title" />
        </ModalTitle>
      </ModalHeader>
      <ModalBody>
        {error ? (
          <Alert open type="error" message={<Text id={error} />} />
        ) : hasFailed ? (
          <Alert
            open
            type="error"
            message={
              <Text
                id="upload_recordings_modal.failed"
                values={{ failedCount, totalFiles: filesToAdd.length, filesNotUploaded }}
              />
            }
          />
        ) : isSending ? (
          <div className="stack">
            <p className="episode-upload small">
              <Text id="upload_recordings_modal.progress_label" values={label} />
              <b>{formatNumber(progress / 100, { style: 'percent' })}</b>
            </p>
            <ProgressBar amount={progress} total={100} />
          </div>
        ) : (
          <Loading />
        )}
      </ModalBody>
      {!isSending && (
        <ModalFooter>
          {hasFailed && (
            <Button
              onClick={() =>
                void RecordingAPI.upload(conferenceCallId, filesToAdd.slice(filesToAdd.length - failedCount))
              }
            >
              <Text id="buttons.retry" />
            </Button>
          )}
          <Button look="tertiary" onClick={returnToShow}>
            <Text id="buttons.close" />
          </Button>
        </ModalFooter>
      )}
    </Modal>
  );
}
