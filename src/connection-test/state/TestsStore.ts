/*
 * Keeps which test is open and whether the run is under way, and draws the overall verdict from
 * the stores of the single tests. It holds no results itself, so a test that is begun again
 * changes the verdict without any action to this store.
 */
import type { Nothing } from '@/core/dispatcher';
import { VideoTestStore } from '../video';
import { AudioPlaybackTestStore } from './AudioPlaybackTestStore';
import { BandwidthTestStore } from './BandwidthTestStore';
import { MicrophoneTestStore } from './MicrophoneTestStore';
import { ResettableStore } from './TestStore';

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    TESTS_START: Nothing;
    TESTS_STOP: Nothing;
    MICROPHONE: Nothing;
    AUDIO_PLAYBACK: Nothing;
    BANDWIDTH: Nothing;
    VIDEO: Nothing;
    COMPLETE: Nothing;
  }
}

/** The tests in their order, then the verdict. Each is opened by the action of its name. */
type TestId = 'MICROPHONE' | 'AUDIO_PLAYBACK' | 'BANDWIDTH' | 'VIDEO' | 'COMPLETE';

interface TestsState {
  readonly testing: boolean;
  readonly currentTest?: TestId;
}

/** One run through all tests. */
class Tests extends ResettableStore<TestsState> {
  /**
   * The action's type is itself the id of the test, so one handler serves all five. It has to
   * stand above the handlers, because class fields are initialised in order and they read it.
   */
  readonly #open = (state: { currentTest?: TestId }, { type }: { type: TestId }) => {
    state.currentTest = type;
  };

  protected override handlers = this.handle({
    TESTS_START: (state) => {
      state.testing = true;
    },
    // The current test stays, so stopping doesn't turn the page; only a reset clears it.
    TESTS_STOP: (state) => {
      state.testing = false;
    },
    MICROPHONE: this.#open,
    AUDIO_PLAYBACK: this.#open,
    BANDWIDTH: this.#open,
    VIDEO: this.#open,
    COMPLETE: this.#open,
  });

  isTesting = (): boolean => this.state.testing;
  getCurrentTest = (): TestId | undefined => this.state.currentTest;
  isCurrent = (test: TestId): boolean => this.state.currentTest === test;
  /**
   * A test that hasn't finished counts like a failed one: three successes and one still running
   * give false.
   */
  isSuccessful = (): boolean =>
    [MicrophoneTestStore, AudioPlaybackTestStore, BandwidthTestStore, VideoTestStore].every((test) =>
      test.isSuccessful(),
    );
}

export const TestsStore = new Tests({ testing: false });
