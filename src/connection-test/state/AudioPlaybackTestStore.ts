/*
 * Keeps whether the playback test is running and how it ended, as told by the actions that
 * AudioPlaybackTestActions dispatches.
 */
import type { Nothing } from '@/core/dispatcher';
import { TestStore } from './TestStore';

/**
 * Adds these actions to the dispatcher's own types; none carries data.
 */
declare module '@/core/dispatcher' {
  interface ActionPayloads {
    AUDIO_PLAYBACK_TEST_TESTING: Nothing;
    AUDIO_PLAYBACK_TEST_FAILED: Nothing;
    AUDIO_PLAYBACK_TEST_SUCCESSFUL: Nothing;
  }
}

class AudioPlaybackTest extends TestStore {
  /**
   * Both fields change together: a new try clears the old outcome, and an outcome ends the
   * testing.
   */
  protected override handlers = this.handle({
    AUDIO_PLAYBACK_TEST_TESTING: (state) => void Object.assign(state, { testing: true, outcome: undefined }),
    AUDIO_PLAYBACK_TEST_FAILED: (state) => void Object.assign(state, { testing: false, outcome: 'failed' }),
    AUDIO_PLAYBACK_TEST_SUCCESSFUL: (state) =>
      void Object.assign(state, { testing: false, outcome: 'successful' }),
  });
}

export const AudioPlaybackTestStore = new AudioPlaybackTest({ testing: false });
