import { dispatch } from '@/core/dispatcher';
import { page } from '@/core/platform';
import { RequestHelper } from '@/core/requests';

let sound: HTMLAudioElement | undefined;

export const AudioPlaybackTestActions = {
  setTesting(): void {
    AudioPlaybackTestActions.startAudioPlayback();
    dispatch({ type: 'AUDIO_PLAYBACK_TEST_TESTING' });
  },
  setFailed(): void {
    AudioPlaybackTestActions.stopAudioPlayback();
    dispatch({ type: 'AUDIO_PLAYBACK_TEST_FAILED' });
  },
  setSuccessful(): void {
    AudioPlaybackTestActions.stopAudioPlayback();
    dispatch({ type: 'AUDIO_PLAYBACK_TEST_SUCCESSFUL' });
  },
  /** Whether it can be heard, only people can say: a refusal of the browser sounds the same as a broken speaker. */
  startAudioPlayback(): void {
    AudioPlaybackTestActions.stopAudioPlayback();
    sound = new page.Audio(RequestHelper.prefixApiUrl('/hold_music.mp3'));
    sound.play().catch(() => undefined);
  },
  stopAudioPlayback(): void {
    sound?.pause();
    sound = undefined;
  },
};
