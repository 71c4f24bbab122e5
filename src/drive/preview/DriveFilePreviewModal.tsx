/*
 * Shows a file in a large modal, with DocFilePreview in its preview mode and a footer only if
 * buttons are passed in. Closing hides the modal through ModalActions; the caller's onClose is
 * handed over as onUnmount instead, and is left out entirely when there is none.
 */
import type { ReactNode } from 'react';
import { Modal, ModalActions, ModalBody, ModalFooter, ModalHeader, ModalTitle } from '@/ui/modal';
import { Text } from '@/ui/text';
import type { DriveFile } from '../DriveFile';
import { DocFilePreview } from './DocFilePreview';

type Props = {
  driveFile: DriveFile;
  /** After it has left the screen. */
  onClose?: () => void;
  /** Buttons below the file. */
  children?: ReactNode;
};

/** A file, as large as the window allows. */
export const DriveFilePreviewModal = ({ driveFile, onClose, children }: Props) => (
  <Modal
    size="large"
    className="file-preview"
    onClose={ModalActions.hide}
    {...(onClose && { onUnmount: onClose })}
  >
    <ModalHeader>
      <ModalTitle>
        <Text id="drive_file_preview_modal.title" values={{ filename: driveFile.filename }} />
      </ModalTitle>
    </ModalHeader>
    <ModalBody>
      <DocFilePreview driveFile={driveFile} previewModal />
    </ModalBody>
    {children && <ModalFooter>{children}</ModalFooter>}
  </Modal>
);
