import type { DriveFile } from '@/drive';
import { Icon } from '@/ui/icon/Icon';

/** An icon in place of a file's picture, with its name unless that is said beside it. */
export const FileIconFallback = ({
  driveFile,
  isLarge,
  hasName,
}: {
  driveFile: DriveFile;
  isLarge: boolean;
  hasName: boolean;
}) => (
  <span className="chat-file__icon">
    <Icon name={driveFile.icon} size={isLarge ? 'large' : 'small'} />
    {hasName && <span className="chat-file__name">{driveFile.filename}</span>}
  </span>
);
