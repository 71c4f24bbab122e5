/*
 * Follows one upload by its key and shows its fault if it has failed, a progress bar while files
 * go out, and a loading sign otherwise. EpisodeUploads tells the state of the upload,
 * RecordingStore how far the present file is. Once the key finds nothing in EpisodeUploads, the
 * upload counts as done and `returnToShow` is called without a click. While files go out, neither
 * the modal nor its footer offers a way to close it.
 */
import { useEffect, useRef } from 'react';
import { useStore } from '@/core/dispatcher';
import { RecordingStore } from '@/recordings/list';
import { Alert } from '@/ui/alert/Alert';
import { Button } from '@/ui/button/Button';
import { Loading } from '@/ui/loading/Loading';
import { Modal, ModalBody, ModalFooter, ModalHeader, ModalTitle } from '@/ui/modal';
import { ProgressBar } from '@/ui/progress/ProgressBar';
import { Text, useIntl } from '@/ui/text';
import { EpisodeUploads, UploadFault } from './EpisodeUploads';
import './episodes.css';

/** How far the file is that goes out now. */
export const useUploadProgress = () =>
  useStore(
    RecordingStore,
    () =>
      [
        RecordingStore.getUploadProgress(),
        RecordingStore.getUploadFileName(),
        RecordingStore.getUploadFileNumber(),
        RecordingStore.getUploadTotalFiles(),
      ] as const,
    { event: 'RECORDING_UPLOAD_STATUS_UPDATE' },
  );

/** Shows what becomes of an episode's recordings, until they are there or it is closed. */
export function UploadRecordingsModal({
  upload: key,
  returnToShow,
}: {
  upload: number;
  returnToShow: () => void;
}) {
  const { formatNumber } = useIntl();
  const upload = useStore(EpisodeUploads, () => EpisodeUploads.find(key));
  // fileNumber counts from 0, so the label adds 1: 0 of 3 reads as file 1 of 3. Progress runs up
  // to 100 and is divided for the percent format, 45 becoming 0.45 and so 45%.
  const [progress, fileName, fileNumber, totalFiles] = useUploadProgress();
  useEffect(() => EpisodeUploads.watch(key), [key]);
  // The page passes a new function with each render. Kept in a ref, the newest one is called, and
  // the effect can depend on `isDone` alone instead of running after each render.
  const end = useRef(returnToShow);
  end.current = returnToShow;
  const isDone = !upload;
  useEffect(() => {
    if (isDone) end.current();
  }, [isDone]);

  // The state can be 'sending' while RecordingStore counts no files yet; until it does, the
  // loading sign stays and closing is still possible.
  const isSending = upload?.state === 'sending' && totalFiles > 0;
  const hasFailed = upload?.state === 'failed';
  return (
    <Modal size="small" {...(!isSending && { onClose: returnToShow })}>
      <ModalHeader>
        <ModalTitle>
          <Text id="upload_recordings_modal.title" />
        </ModalTitle>
      </ModalHeader>
      <ModalBody>
        {hasFailed ? (
          <Alert open type="error" message={<UploadFault upload={upload} />} />
        ) : isSending ? (
          <div className="stack">
            <p className="episode-upload small">
              <Text
                id="upload_recordings_modal.progress_label"
                values={{ fileName, fileNumber: fileNumber + 1, totalFiles }}
              />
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
            <Button onClick={() => EpisodeUploads.again(key)}>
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
