import { CableChannel } from '@/core/channels';
import { dispatch } from '@/core/dispatcher';
import type { Recording } from './Recording';

/** Tells of changed recordings of one meeting, and of those that are gone: deleted, or nothing came of them. */
class Changes extends CableChannel<{
  UPDATE: [{ data: Recording }];
  DELETE: [{ data: Pick<Recording, 'id'> }];
}> {
  constructor() {
    super('RecordingsChannel');
    this.on('UPDATE', ({ data }) => dispatch({ type: 'RECORDING_UPDATE_SUCCESS', result: data }));
    this.on('DELETE', ({ data: { id } }) => dispatch({ type: 'RECORDING_DELETED', id }));
  }
}
export const RecordingsChannel = new Changes();

/** Uploads of a meeting's recordings wait until this channel is connected. */
export const RecordingUploadChannel = new CableChannel('RecordingUploadChannel');
