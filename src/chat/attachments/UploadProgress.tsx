/*
 * Shows a bar and a line of text for a file that is still being uploaded or, after that, prepared.
 */
import type { DriveFile } from '@/drive';
import { ProgressBar } from '@/ui/progress/ProgressBar';
import { Text } from '@/ui/text';

/** A file on its way. Its sender sees how much of it has gone. */
export function UploadProgress({ driveFile, isOwner }: { driveFile: DriveFile; isOwner: boolean }) {
  const { uploaded, uploadPercentage = 0, filename } = driveFile;
  // An amount is shown only to the sender and only during the upload, from 0 while no percentage
  // is known. Other readers, and everybody during the preparation, see a bar without measure.
  const isMeasured = isOwner && !uploaded;
  return (
    <div className="chat-file__progress">
      <ProgressBar
        aria-label={filename}
        {...(isMeasured ? { amount: uploadPercentage } : { style: 'indeterminate', animate: true })}
      />
      <p className="small">
        <b className="drive-file__name">{filename}</b>{' '}
        <span className="quiet">
          <Text id={uploaded ? 'docshare.processing.in_progress' : 'docshare.uploading'} />
        </span>
      </p>
    </div>
  );
}
