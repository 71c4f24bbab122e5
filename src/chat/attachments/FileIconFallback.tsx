import type { DriveFile } from '@/drive';
import { Icon } from '@/ui/icon/Icon';

/** Stands for a file that has no picture. The preview says its name in the title. */
export const FileIconFallback = ({
  driveFile,
  previewModal,
}: {
  driveFile: DriveFile;
  previewModal: boolean;
}) => (
  <span className="chat-file__icon">
    <Icon name={driveFile.icon} size={previewModal ? 'large' : undefined} />
    {!previewModal && <span className="chat-file__name">{driveFile.filename}</span>}
  </span>
);
