/*
 * A button that opens the file dialog through a hidden input and creates a background for the
 * given account from the chosen file. While the upload runs the button is disabled, and a toast
 * tells how it ended.
 */
import { useRef, useState } from 'react';
import { FormError } from '@/ui/form/FormError';
import { Icon } from '@/ui/icon/Icon';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { VirtualBackgroundActions } from './virtualBackgrounds';

/** Adds a picture of one's own. */
export function UploadTile({ accountId }: { accountId: number }) {
  // The input lies inside the button that clicks it. It stops its own click from bubbling, or that
  // click would reach the button's handler and ask for the dialog once more.
  const input = useRef<HTMLInputElement>(null);
  const [isUploading, setUploading] = useState(false);
  const upload = async (file: File | undefined) => {
    setUploading(true);
    const { error } = await VirtualBackgroundActions.create({
      name: 'Custom Background',
      file,
      account_id: accountId,
    });
    setUploading(false);
    if (error) Toasts.error(<FormError error={error} />);
    else Toasts.success(<Text id="virtual_backgrounds.upload_success" />);
  };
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
      <input
        ref={input}
        type="file"
        hidden
        accept="image/png,image/jpeg"
        onClick={(event) => event.stopPropagation()}
        onChange={({ target }) => {
          // The file must be taken out before the value is emptied, because emptying the value
          // also empties the input's list of files.
          void upload(target.files?.[0]);
          // The same file can be chosen again.
          target.value = '';
        }}
      />
    </button>
  );
}
