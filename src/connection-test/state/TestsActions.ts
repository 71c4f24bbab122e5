/*
 * Steers the run through the tests: opening a test starts it and then makes it the current one.
 * Stopping and resetting both release the devices and the probe first, and only then change the
 * stores.
 */
import { dispatch } from '@/core/dispatcher';
import { VideoTestActions } from '../video';
import { AudioPlaybackTestActions } from './AudioPlaybackTestActions';
import { BandwidthProbe } from './BandwidthProbe';
import { BandwidthTestActions } from './BandwidthTestActions';
import { MicrophoneTestActions } from './MicrophoneTestActions';

/** Closes the microphone, ends the sound and the measuring, wherever the run stands. */
function release(): void {
  MicrophoneTestActions.stopAudioCapture();
  AudioPlaybackTestActions.stopAudioPlayback();
  BandwidthProbe.stop();
}

export const TestsActions = {
  startTesting: () => dispatch({ type: 'TESTS_START' }),
  stopTesting(): void {
    release();
    dispatch({ type: 'TESTS_STOP' });
  },
  resetTests(): void {
    // Released before the stores are emptied, so that the microphone is closed by the time its
    // stream is forgotten.
    release();
    dispatch({ type: 'TESTS_RESET' });
  },

  showMicrophoneTest(): void {
    MicrophoneTestActions.setTesting();
    dispatch({ type: 'MICROPHONE' });
  },
  showAudioPlaybackTest(): void {
    AudioPlaybackTestActions.setTesting();
    dispatch({ type: 'AUDIO_PLAYBACK' });
  },
  showBandwidthTest(): void {
    BandwidthTestActions.setTesting();
    dispatch({ type: 'BANDWIDTH' });
  },
  showVideoTest(): void {
    // Not awaited, as connecting takes a while. Its first action is still dispatched at once, so
    // the video store is already testing when the page turns to it.
    void VideoTestActions.setTesting();
    dispatch({ type: 'VIDEO' });
  },
  showCompleteTest: () => dispatch({ type: 'COMPLETE' }),
};
