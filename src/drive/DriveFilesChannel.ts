import { CableChannel, type ChannelMessage } from '@/core/channels';
import { listOf } from '@/core/records';
import { sliceStore } from '@/core/slices';
import type { DriveFileRecord } from './DriveFile';
import { driveFileLists } from './DriveFilesSlice';
import { followFiles } from './driveFiles';

interface FileMessage extends ChannelMessage {
  /** One, or many that changed together. */
  readonly record: DriveFileRecord | readonly DriveFileRecord[];
}

/**
 * Tells what becomes of files: uploaded, ready to be presented, thrown away, gone. Every list that holds the file
 * follows.
 */
class DriveFiles extends CableChannel<{ UPDATE: [FileMessage]; DELETE: [FileMessage] }> {
  constructor() {
    super('DriveFilesChannel');
    this.on('UPDATE', ({ record }) => {
      const files = listOf(record);
      for (const list of driveFileLists) sliceStore.dispatch(list.updateRecords(files));
      followFiles(files);
    });
    this.on('DELETE', ({ record }) => {
      for (const list of driveFileLists) sliceStore.dispatch(list.deleteRecords(listOf(record)));
    });
  }
}

export const DriveFilesChannel = new DriveFiles();
