/*
 * Shows the uploads of one list above its files. Those that have failed or report progress get a
 * row of their own, the others are only counted as waiting. Rows act through the list: trying
 * again dispatches `uploadAgain`, and removing calls `giveUp`. Both the single retry and the one
 * for all are offered only where `canUploadAgain` agrees.
 */
import type { CSSProperties } from 'react';
import { sliceStore } from '@/core/slices';
import { errorText } from '@/locales';
import { IconButton } from '@/ui/button/IconButton';
import { classes } from '@/ui/classes';
import { BookPart } from '@/ui/frames/Book';
import { Icon } from '@/ui/icon/Icon';
import { Link } from '@/ui/link/Link';
import { Text, useMessage } from '@/ui/text';
import type { DriveFile } from '../DriveFile';
import type { DriveList } from '../driveFiles';
import { useSelected } from '../library';
import { giveUp } from './driveActions';

/** With many failures the newest say enough. */
const MOST_SEEN = 20;

function Upload({ file, list }: { file: DriveFile; list: DriveList }) {
  const say = useMessage();
  // The default serves uploads that failed before reporting progress, since others without a
  // percentage never get a row.
  const { id, filename, uploadPercentage = 0, uploadFailed, uploadFault, icon } = file;
  // A failure fills the bar whatever had been reached, and shows the text of its fault if there is
  // one, or a general one. At 100 without a failure, the number gives way to the note that the
  // file is being processed.
  return (
    <li
      className={classes('entry', 'upload', uploadFailed && 'upload--failed')}
      style={{ '--value': uploadFailed ? '100%' : `${uploadPercentage}%` } as CSSProperties}
    >
      <div className="entry__line">
        <Icon name={icon} />
        <span className="entry__main">
          <span className="entry__name" dir="auto">
            {filename}
          </span>
          {uploadFailed && (
            <span className="small upload__fault">
              <Text id={uploadFault ? errorText(uploadFault) : 'drive_file.failed'} />
            </span>
          )}
        </span>
        {!uploadFailed && (
          <span className="entry__end" role="status">
            {uploadPercentage < 100 ? `${uploadPercentage} %` : <Text id="drive_file.processing" />}
          </span>
        )}
        <span className="entry__actions">
          {uploadFailed && list.canUploadAgain(id) && (
            <IconButton
              icon="repeat"
              size="small"
              label={`${say('buttons.retry')} ${filename}`}
              onClick={() => sliceStore.dispatch(list.uploadAgain(id))}
            />
          )}
          <IconButton
            icon="remove"
            size="small"
            label={say('buttons.remove_named', { name: filename })}
            onClick={() => giveUp(file)}
          />
        </span>
      </div>
    </li>
  );
}

/** What is on its way to the library, what got stuck, and how many wait their turn. */
export function Uploads({ list }: { list: DriveList }) {
  const files = useSelected(list.getUploads());
  if (files.length === 0) return null;
  // The comparison with undefined matters: an upload at 0 has begun and gets a row, while a test
  // for truth would count it as waiting.
  const seen = files.filter(
    ({ uploadFailed, uploadPercentage }) => uploadFailed || uploadPercentage !== undefined,
  );
  // Of 30 files with 4 failed and 3 in progress, 23 are waiting.
  const waiting = files.length - seen.length;
  // Taken from all files, so the common retry also reaches failures beyond the rows drawn. It
  // appears from two on, as a single one has its own button.
  const stuck = files.filter(({ id, uploadFailed }) => uploadFailed && list.canUploadAgain(id));
  // The name of the part counts every upload. With 26 to be seen, 20 get a row, and the other 6
  // show only in that total, not among those waiting.
  return (
    <BookPart name={files.length} note={<Text id="drive.uploading.count" />}>
      {stuck.length > 1 && (
        <li className="entry upload__waiting small">
          <Link
            onClick={() => {
              // Runs over the array from this render, so changes in the store during the loop
              // don't alter which files are tried again.
              for (const { id } of stuck) sliceStore.dispatch(list.uploadAgain(id));
            }}
          >
            <Text id="drive.uploading.retry" values={{ count: stuck.length }} />
          </Link>
        </li>
      )}
      {seen.slice(0, MOST_SEEN).map((file) => (
        <Upload key={file.id} file={file} list={list} />
      ))}
      {waiting > 0 && (
        <li className="entry upload__waiting small quiet">
          <Text id="drive.uploading.waiting" values={{ count: waiting }} />
        </li>
      )}
    </BookPart>
  );
}
