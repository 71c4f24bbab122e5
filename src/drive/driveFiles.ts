import type { DriveFileRecord } from './DriveFile';
import { DriveFilesSlice } from './DriveFilesSlice';

const time = (text: string | null | undefined) => (text ? Date.parse(text) : 0);

/** The trash begins with what was thrown away last. */
class TrashSlice extends DriveFilesSlice {
  override getSortFunction() {
    return (a: DriveFileRecord, b: DriveFileRecord) => time(b.added_to_trash_at) - time(a.added_to_trash_at);
  }
}

/** The drive's lists are read page by page while people scroll. */
const paged = { mergeOnFetch: true };
export const recordingsFiles = new DriveFilesSlice('recordingsFiles', paged);
export const contentLibraryFiles = new DriveFilesSlice('contentLibraryFiles', paged);
export const sharedDuringMeetingsFiles = new DriveFilesSlice('sharedDuringMeetingsFiles', paged);
export const trashFiles = new TrashSlice('trashFiles', paged);

/** What people in the meeting have let fall into it. */
export const participantFiles = new DriveFilesSlice('participantFiles', { ofMeeting: true });
