import { CableChannel, type ChannelMessage } from '@/core/channels';
import { sliceStore } from '@/core/slices';
import type { DriveFileRecord } from './DriveFile';
import { driveFileLists } from './DriveFilesSlice';

interface FileMessage extends ChannelMessage {
  readonly record: DriveFileRecord;
}

/**
 * Tells what becomes of files: uploaded, ready to be presented, gone. Every list that holds the file follows; which
 * files belong into a list, its own requests say.
 */
class DriveFiles extends CableChannel<{ UPDATE: [FileMessage]; DELETE: [FileMessage] }> {
  constructor() {
    super('DriveFilesChannel');
    this.on('UPDATE', ({ record }) => {
      for (const list of driveFileLists) sliceStore.dispatch(list.updateRecord(record));
    });
    this.on('DELETE', ({ record }) => {
      for (const list of driveFileLists) sliceStore.dispatch(list.deleteRecord(record));
    });
  }
}

export const DriveFilesChannel = new DriveFiles();
