/*
 * Draws the button that deletes a shared file, as a lone glyph or with a word beside it. A click
 * stops the file's presentation, closes the preview if the button stands there, and then
 * dispatches the deletion. Its progress is read back from the request state of the chatFiles
 * slice.
 */
import { sliceStore, useShallowEqualSelector } from '@/core/slices';
import type { DriveFile } from '@/drive';
import { type ButtonType, buttonClasses } from '@/ui/button/Button';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { classes } from '@/ui/classes';
import { Icon } from '@/ui/icon/Icon';
import { ModalActions } from '@/ui/modal';
import { Text, useMessage } from '@/ui/text';
import { chatFiles } from '../files/chatFiles';
import { useChatContext } from '../room/ChatContext';

type Props = {
  driveFile: DriveFile;
  label?: boolean;
  buttonStyle?: ButtonType;
  /** Whether it stands in the file's preview, which closes with it. */
  previewModal?: boolean;
};

/** Takes a file back, for everybody. */
export function RemoveAttachmentButton({ driveFile, label = false, buttonStyle, previewModal }: Props) {
  const say = useMessage();
  const { stopPresenting } = useChatContext();
  const request = useShallowEqualSelector(chatFiles.getRequest('delete'));
  const { id } = driveFile;
  // The state of the delete request is shared by all these buttons, so the id is compared: while
  // file 4 is being deleted, the button of file 5 doesn't show as loading.
  const isUnderWay = request.status === 'pending' && (request.arg as { id?: number } | undefined)?.id === id;
  const remove = () => {
    stopPresenting(driveFile);
    if (previewModal) ModalActions.hide();
    // Not waited for: the button learns of the progress through the request above.
    void sliceStore.dispatch(chatFiles.delete({ id }));
  };
  return (
    <LoadingButton
      type="button"
      className={
        label
          ? buttonClasses({ look: buttonStyle ?? 'tertiary' })
          : classes('button', 'button--icon', 'button--small')
      }
      aria-label={say('aria-label.chat.remove-attachment')}
      title={say('docshare.button.remove')}
      loading={isUnderWay}
      onClick={remove}
      text={
        <>
          <Icon name="trash" size="small" />
          {label && <Text id="docshare.button.remove" />}
        </>
      }
      loadingText=""
    />
  );
}
