/*
 * Offers two ways to add a picture to the viewer's own: a tile that opens the file dialog, and a
 * zone that also takes dropped files. Both hand the first file to the same hook, which creates the
 * background for the given account and tells the outcome in a toast. Neither passes the new
 * picture on to its parent.
 */
import { useRef, useState } from 'react';
import { DropZone } from '@/ui/drop/DropZone';
import { FileInput } from '@/ui/drop/FileInput';
import { FormError } from '@/ui/form/FormError';
import { Icon } from '@/ui/icon/Icon';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { VirtualBackgroundActions } from './virtualBackgrounds';

/**
 * These are media types for the file picker and the drop zone. The create action has a check of
 * its own, which goes by the ending of the file's name.
 */
const ACCEPTED = 'image/png,image/jpeg';

/**
 * Each component that calls this holds its own busy state, so an upload in one doesn't disable
 * another.
 */
function useUpload(accountId: number) {
  const [isUploading, setUploading] = useState(false);
  // The file is undefined when the list of files was empty. It is passed on as it is, since the
  // action's check answers a missing file with the message for unsupported files.
  const upload = async (file: File | undefined) => {
    setUploading(true);
    const { error } = await VirtualBackgroundActions.create({
      name: 'Custom Background',
      file,
      account_id: accountId,
    });
    setUploading(false);
    // A failure is read from the result's error and not caught as an exception.
    if (error) Toasts.error(<FormError error={error} />);
    else Toasts.success(<Text id="virtual_backgrounds.upload_success" />);
  };
  return { isUploading, upload };
}

/** Adds a picture of one's own, among those to choose from. */
export function UploadTile({ accountId }: { accountId: number }) {
  // The visible button has no file dialog of its own, so its click is passed on to this input.
  const input = useRef<HTMLInputElement>(null);
  const { isUploading, upload } = useUpload(accountId);
  return (
    <button
      type="button"
      className="backgrounds__item"
      aria-busy={isUploading}
      disabled={isUploading}
      onClick={() => input.current?.click()}
    >
      <Icon name="upload" />
      <Text
        id={isUploading ? 'virtual_backgrounds.uploading' : 'select_devices_modal.virtual_background.add'}
      />
      <FileInput ref={input} accept={ACCEPTED} onFiles={([file]) => void upload(file)} />
    </button>
  );
}

/** The same where pictures are looked after: they can be dropped there too. */
export function UploadZone({ accountId }: { accountId: number }) {
  const { isUploading, upload } = useUpload(accountId);
  return (
    <DropZone
      className="backgrounds__zone"
      title={<Text id={isUploading ? 'virtual_backgrounds.uploading' : 'virtual_backgrounds.drop_here'} />}
      note={
        <>
          <Text id="virtual_backgrounds.supported_files" />
          <br />
          <Text id="virtual_backgrounds.suggested_format" />
        </>
      }
      accept={ACCEPTED}
      loading={isUploading}
      onDrop={([file]) => void upload(file)}
      onRefuse={() => Toasts.error(<Text id="virtual_backgrounds.unsupported_file" />)}
    />
  );
}
