import { DriveFilesSlice } from '@/drive';

/** The files that hang from chat messages. Rooms are fetched one by one, so what is held of the others stays. */
export const chatFiles = new DriveFilesSlice('chatFiles', { mergeOnFetch: true, ofMeeting: true });
