/*
 * Moves drive files to the trash and back, deletes them for good and uploads new ones, telling the
 * outcome in toasts. Moves and deletions dispatch a request to the slice store and look at its
 * result; a failure brings a toast whose link repeats the same call. The undo link of a trash
 * toast reads its files from a shared map, which a permanent deletion thins out. Deletions also
 * ask for the storage size again, after a short delay.
 */
import { sliceStore } from '@/core/slices';
import { errorText } from '@/locales';
import { askFirst } from '@/ui/form/askFirst';
import { formatBytes } from '@/ui/formats/files';
import { Link } from '@/ui/link/Link';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { type DriveFileRecord, TRASH_DELETE_ALL } from '../DriveFile';
import { contentLibraryFiles, type DriveList, followFiles, trashFiles } from '../driveFiles';
import { fittingFiles } from '../fittingFiles';
import { StorageSizeResource } from '../storage';

type Named = Pick<DriveFileRecord, 'id'>;

const failed = (text: 'drive_file.move.error' | 'drive_file.delete.failed', again: () => void) =>
  Toasts.error(
    <>
      <Text id={text} />{' '}
      <Link onClick={again}>
        <Text id="buttons.retry" />
      </Link>
    </>,
  );

/** What lies in the trash and can be taken back, by the note that offers it. */
const undoable = new Map<ReturnType<typeof Toasts.success>, readonly Named[]>();

/** What is gone for good can't be taken back. */
function forgetMoves(isGone: (file: Named) => boolean): void {
  for (const [toast, files] of undoable) {
    // With files 1, 2 and 3 behind a toast, deleting 2 leaves 1 and 3 to restore; once none are
    // left there is nothing to undo, and the toast goes.
    const left = files.filter((file) => !isGone(file));
    undoable.set(toast, left);
    if (left.length === 0) Toasts.dismiss(toast);
  }
}

/**
 * A time in `at` puts the files in the trash, null takes them out. False means that the request
 * failed, and then followFiles isn't told of anything.
 */
async function move(list: DriveList, files: readonly Named[], at: string | null): Promise<boolean> {
  const changes = files.map(({ id }) => ({ id, added_to_trash_at: at }));
  const outcome = await sliceStore.dispatch(list.update(changes));
  if (!outcome || 'error' in outcome) return false;
  followFiles(outcome.data as readonly DriveFileRecord[]);
  return true;
}

/** Moves files to the trash without a question: it can be undone. */
export async function moveToTrash(list: DriveList, files: readonly Named[]): Promise<void> {
  if (!(await move(list, files, new Date().toUTCString()))) {
    failed('drive_file.move.error', () => void moveToTrash(list, files));
    return;
  }
  const toast = Toasts.success(
    <>
      <Text id="drive_file.toaster.move_to_trash.success" />{' '}
      <Link
        onClick={() => {
          // Looked up at the click, so files deleted for good since then are left out, and before
          // the dismissal, because onClose drops the entry.
          void restore(undoable.get(toast) ?? []);
          Toasts.dismiss(toast);
        }}
      >
        <Text id="drive_file.undo" />
      </Link>
    </>,
    { onClose: () => undoable.delete(toast) },
  );
  undoable.set(toast, files);
}

export async function restore(files: readonly Named[]): Promise<void> {
  if (!(await move(trashFiles, files, null))) failed('drive_file.move.error', () => void restore(files));
}

async function deleteNow(files: readonly Named[] | typeof TRASH_DELETE_ALL): Promise<void> {
  const wanted = files === TRASH_DELETE_ALL ? files : files.map(({ id }) => ({ id }));
  const working = Toasts.info(<Text id="drive_file.toaster.delete.processing" />);
  const outcome = await sliceStore.dispatch(trashFiles.delete(wanted));
  Toasts.dismiss(working);
  if (!outcome || 'error' in outcome) failed('drive_file.delete.failed', () => void deleteNow(files));
  else {
    // Reached only after success: if the deletion fails, the undo offers keep their files.
    // Emptying the whole trash empties each offer.
    forgetMoves(({ id }) => files === TRASH_DELETE_ALL || files.some((file) => file.id === id));
    Toasts.success(<Text id="drive_file.toaster.delete.success" />);
  }
  // Runs after a failure too.
  refreshStorage();
}

/** Deletes files after a question: they can't be brought back. */
export async function askToDelete(files: readonly Named[] | typeof TRASH_DELETE_ALL): Promise<void> {
  const isSure = await askFirst({
    size: 'small',
    title: <Text id="drive_file.delete_file" />,
    children: <Text id="drive_file.delete_file_body" />,
    confirm: <Text id="drive_file.permanently_delete" />,
    confirmType: 'error',
    cancel: <Text id="buttons.cancel" />,
  });
  if (isSure) await deleteNow(files);
}

/** Forgets a file that hasn't arrived, wherever it got stuck. */
export const giveUp = ({ id }: Named): void => {
  sliceStore.dispatch(contentLibraryFiles.deleteRecord({ id }));
  void sliceStore.dispatch(contentLibraryFiles.delete({ id }));
};

/** How many files the service takes in one request. */
const AT_ONCE = 500;

/** Brings files into the library. Those that are empty, too large or too many are named at once. */
export async function uploadToLibrary(chosen: readonly File[]): Promise<void> {
  const files = await fittingFiles(chosen);
  const room = StorageSizeResource.getLast()(sliceStore.getState());
  // Without a known storage size the room counts as endless and the check lets everything through.
  // With a limit of 1000 and 900 taken, 100 are left: files of 60 and 50 are refused together,
  // while exactly 100 would pass.
  const left = room ? room.storage_limit - room.total_size : Number.POSITIVE_INFINITY;
  if (files.reduce((sum, { size }) => sum + size, 0) > left) {
    Toasts.error(
      left > 0 ? <Text id="drive.too_much" values={{ left: formatBytes(left) }} /> : <Text id="drive.full" />,
    );
    return;
  }
  // Batches go one after another, as the error is read from the store after each: 1200 files make
  // 500, 500 and 200.
  for (let start = 0; start < files.length; start += AT_ONCE) {
    const batch = files.slice(start, start + AT_ONCE);
    await sliceStore.dispatch(
      contentLibraryFiles.uploadFiles({ files: batch, createParams: { content_library: true } }),
    );
    const refusal = contentLibraryFiles.getRequestErrorMessage('uploadFiles')(sliceStore.getState());
    if (!refusal) continue;
    // Starts with the refused batch: if the second batch of 1200 files fails, 700 are offered
    // again and the first 500 aren't.
    const rest = files.slice(start);
    Toasts.error(
      <>
        <Text id={errorText(refusal.id)} />{' '}
        <Link onClick={() => void uploadToLibrary(rest)}>
          <Text id="buttons.retry" />
        </Link>
      </>,
    );
    return;
  }
}

let refreshing: ReturnType<typeof setTimeout> | undefined;
/** Many files can change together: the room is asked for once, after the last of them. */
export function refreshStorage(): void {
  // A call 300 ms after another cancels the first timer, so one request leaves at 700 ms.
  clearTimeout(refreshing);
  refreshing = setTimeout(() => void sliceStore.dispatch(StorageSizeResource.fetch()), 400);
}
