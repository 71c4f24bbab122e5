import { CableChannel } from '@/core/channels';
import { dispatch } from '@/core/dispatcher';
import type { Recording } from './Recording';

/** Tells of changed recordings of one meeting. */
class Changes extends CableChannel<{ UPDATE: [{ data: Recording }] }> {
  constructor() {
    super('RecordingsChannel');
    this.on('UPDATE', ({ data }) => dispatch({ type: 'RECORDING_UPDATE_SUCCESS', result: data }));
  }
}
export const RecordingsChannel = new Changes();

/** Whoever brings recordings of a meeting waits until it is connected. */
export const RecordingUploadChannel = new CableChannel('RecordingUploadChannel');
