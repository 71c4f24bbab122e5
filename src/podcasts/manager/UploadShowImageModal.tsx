/*
 * Lets the user pick a picture, previews it and uploads it as the cover of a show. The upload ends
 * at once if the answer already carries a new image address. Otherwise the modal waits until
 * `ShowStore` has one, and the drop zone gives way to a progress message. Both ways finish in
 * `end`, which reports the success and closes the modal.
 */
import { useEffect, useRef, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { Alert } from '@/ui/alert/Alert';
import { Button } from '@/ui/button/Button';
import { DropZone } from '@/ui/drop/DropZone';
import { useFileAddress } from '@/ui/drop/useFileAddress';
import { FormError, type FormErrorValue } from '@/ui/form/FormError';
import { Loading } from '@/ui/loading/Loading';
import { Modal, ModalActions, ModalBody, ModalFooter, ModalHeader, ModalTitle } from '@/ui/modal';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { type Show, ShowAPI, ShowStore } from '../data';
import { PICTURES } from './pictures';

/** Gives a show another cover. */
export function UploadShowImageModal({ show: { slug, image } }: { show: Show }) {
  const [file, setFile] = useState<File>();
  const [error, setError] = useState<FormErrorValue>();
  const [isSending, setSending] = useState(false);
  /** Whether the service still works on a picture that has arrived: the new one comes as news of the show. */
  const [isProcessing, setProcessing] = useState(false);
  // A picked file goes before the present cover; with neither, the drop zone gets null.
  const preview = useFileAddress(file) ?? (image && RequestHelper.prefixApiUrl(image));
  // The address at the first render. A ref keeps it when the prop changes later, so that a new
  // address can still be told from the old one.
  const before = useRef(image);
  const current = useStore(ShowStore, () => ShowStore.find(slug)?.image);

  // `send` passes the closer it took before its request; the effect below has none and falls back
  // to `hide`.
  const end = (close = ModalActions.hide) => {
    Toasts.success(<Text id="upload_image.modal.successful" />);
    close();
  };
  const send = async () => {
    if (!file || isSending) return;
    const close = ModalActions.closer();
    setSending(true);
    setError(undefined);
    const answer = await ShowAPI.uploadImage(slug, file);
    setSending(false);
    // After an error the file stays picked, so the same one can be sent again. An unchanged
    // address means the new picture isn't ready: if it was "a.png" and the answer still says
    // "a.png", the wait begins.
    if (answer.error !== undefined) setError(answer.error);
    else if (answer.data.image === before.current) setProcessing(true);
    else end(close);
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: only a new picture ends the wait
  useEffect(() => {
    // Depends on `isProcessing` too, because the news can overtake the answer: the store then
    // already differs when the wait begins, and it ends right away.
    if (isProcessing && current !== before.current) end();
  }, [isProcessing, current]);

  return (
    <Modal size="medium" onClose={ModalActions.hide}>
      <ModalHeader>
        <ModalTitle>
          <Text id="upload_image.modal.upload_show_title" />
        </ModalTitle>
      </ModalHeader>
      <ModalBody className="stack">
        <Alert
          open={error !== undefined}
          type="error"
          closable
          onClosed={() => setError(undefined)}
          message={error !== undefined && <FormError error={error} />}
        />
        {isProcessing ? (
          <div className="stack" role="status">
            <Loading />
            <p className="strong">
              <Text id="upload_image.modal.processing_image" />
            </p>
            <p>
              <Text id="upload_image.modal.processing_image.info" />
            </p>
          </div>
        ) : (
          <DropZone
            id="uploadShowImage"
            accept={PICTURES}
            title={<Text id="upload_image.modal.drop_show_image" />}
            note={<Text id="upload_image.modal.file_requirements" />}
            preview={preview ?? null}
            loading={isSending}
            onDrop={(files) => {
              // A new choice clears the message about the last one. Of several files the last
              // counts.
              setError(undefined);
              setFile(files.at(-1));
            }}
            onRefuse={() => setError('upload_image.modal.type_of_file_is_not_supported')}
          />
        )}
      </ModalBody>
      <ModalFooter>
        <Button look="tertiary" onClick={ModalActions.hide}>
          <Text id="buttons.close" />
        </Button>
        {!isProcessing && (
          <Button disabled={!file || isSending} onClick={() => void send()}>
            <Text id="buttons.upload" />
          </Button>
        )}
      </ModalFooter>
    </Modal>
  );
}
