/*
 * Couples the microphone itself with the state of its test, through one capture shared by all
 * callers. A verdict stops the capture before it is dispatched.
 */
import { dispatch } from '@/core/dispatcher';
import { MicrophoneCapture } from './MicrophoneCapture';

const capture = new MicrophoneCapture();

export const MicrophoneTestActions = {
  /** Asks for the microphone, also again after a refusal. */
  setTesting(): void {
    // The capture reports only after an await, so the action below has cleared the old stream
    // before a new one can arrive.
    MicrophoneTestActions.startAudioCapture();
    dispatch({ type: 'MICROPHONE_TEST_TESTING' });
  },
  setFailed(): void {
    MicrophoneTestActions.stopAudioCapture();
    dispatch({ type: 'MICROPHONE_TEST_FAILED' });
  },
  setSuccessful(): void {
    MicrophoneTestActions.stopAudioCapture();
    dispatch({ type: 'MICROPHONE_TEST_SUCCESSFUL' });
  },
  startAudioCapture: (): void => void capture.start(),
  stopAudioCapture: (): void => capture.stop(),
};
