import { dispatch } from '@/core/dispatcher';
import type { UserMediaErrorKey } from '@/media/devices';

/** What the browser answers when the test asks for the microphone. */
export const MicrophoneServerActions = {
  receiveMicStream: (stream: MediaStream) => dispatch({ type: 'MICROPHONE_RECEIVE_DATA', stream }),
  permissionDenied: (reason: UserMediaErrorKey) => dispatch({ type: 'MICROPHONE_BLOCKED', reason }),
  permissionAllowed: () => dispatch({ type: 'MICROPHONE_NOT_BLOCKED' }),
};
