import { dispatch } from '@/core/dispatcher';

/** What the browser answers when the test asks for the microphone. */
export const MicrophoneServerActions = {
  receiveMicStream: (stream: MediaStream) => dispatch({ type: 'MICROPHONE_RECEIVE_DATA', stream }),
  permissionDenied: () => dispatch({ type: 'MICROPHONE_BLOCKED' }),
  permissionAllowed: () => dispatch({ type: 'MICROPHONE_NOT_BLOCKED' }),
};
