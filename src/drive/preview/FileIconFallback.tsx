import { Icon } from '@/ui/icon/Icon';
import type { DriveFile } from '../DriveFile';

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
  <span className="drive-file__icon">
    <Icon name={driveFile.icon} size={isLarge ? 'large' : 'small'} />
    {hasName && <span className="drive-file__name">{driveFile.filename}</span>}
  </span>
);
