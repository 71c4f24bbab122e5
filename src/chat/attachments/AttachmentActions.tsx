/*
 * Draws the buttons for a shared file: download always, presenting and removing only if the caller
 * asks for them. Permission isn't decided here; ChatDriveFileAttachment works out both flags and
 * uses these buttons in the message as well as in the preview.
 */
import type { DriveFile } from '@/drive';
import { DownloadButton } from '@/drive/preview';
import { useChatContext } from '../room/ChatContext';
import { RemoveAttachmentButton } from './RemoveAttachmentButton';

type Props = {
  driveFile: DriveFile;
  previewModal?: boolean;
  showPresentButton?: boolean;
  showDeleteButton?: boolean;
  /** Words beside the glyphs. */
  label?: boolean;
};

/** What can be done with a shared file. */
export function AttachmentActions({
  driveFile,
  previewModal = false,
  showPresentButton = false,
  showDeleteButton = false,
  label = false,
}: Props) {
  // The chat around supplies its own button for presenting, so this must be drawn inside a
  // ChatContext.
  const { presentButton: PresentButton } = useChatContext();
  const common = { driveFile, previewModal, label };
  return (
    <>
      {showPresentButton && <PresentButton {...common} />}
      <DownloadButton downloadLink={driveFile.download_link} fileName={driveFile.filename} label={label} />
      {showDeleteButton && <RemoveAttachmentButton {...common} />}
    </>
  );
}
