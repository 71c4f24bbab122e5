/*
 * Keeps the microphone test's verdict apart from the question whether there is a microphone at
 * all. The browser's answer sets or clears the hindrance and delivers the stream, while the
 * verdict comes from separate actions. The store only refers to the stream; MicrophoneCapture
 * opens and closes it.
 */
import type { Nothing } from '@/core/dispatcher';
import type { UserMediaErrorKey } from '@/media/devices';
import { type TestState, TestStore } from './TestStore';

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    MICROPHONE_TEST_TESTING: Nothing;
    MICROPHONE_TEST_FAILED: Nothing;
    MICROPHONE_TEST_SUCCESSFUL: Nothing;
    MICROPHONE_RECEIVE_DATA: { stream: MediaStream };
    /** The browser gives no microphone. */
    MICROPHONE_BLOCKED: { reason: UserMediaErrorKey };
    MICROPHONE_NOT_BLOCKED: Nothing;
  }
}

interface MicrophoneTestState extends TestState {
  /** Why there is no microphone to test. */
  readonly hindrance: UserMediaErrorKey | undefined;
  readonly micStream: MediaStream | undefined;
}

class MicrophoneTest extends TestStore<MicrophoneTestState> {
  protected override handlers = this.handle({
    // A refusal is no verdict: testing and outcome stay as they are, so the test can be blocked
    // and still under way.
    MICROPHONE_BLOCKED: (state, { reason }) => {
      state.hindrance = reason;
    },
    // Only this answer or a reset lifts the hindrance. A new try doesn't, so the last refusal
    // stays visible while the browser is asked again.
    MICROPHONE_NOT_BLOCKED: (state) => {
      state.hindrance = undefined;
    },
    // the last try's microphone is closed: its meter would stand still
    MICROPHONE_TEST_TESTING: (state) =>
      void Object.assign(state, { testing: true, outcome: undefined, micStream: undefined }),
    MICROPHONE_TEST_FAILED: (state) => void Object.assign(state, { testing: false, outcome: 'failed' }),
    MICROPHONE_TEST_SUCCESSFUL: (state) =>
      void Object.assign(state, { testing: false, outcome: 'successful' }),
    MICROPHONE_RECEIVE_DATA: (state, { stream }) => {
      state.micStream = stream;
    },
  });

  isBlocked = (): boolean => this.state.hindrance !== undefined;
  getHindrance = (): UserMediaErrorKey | undefined => this.state.hindrance;
  getMicStream = (): MediaStream | undefined => this.state.micStream;
}

export const MicrophoneTestStore = new MicrophoneTest({
  testing: false,
  hindrance: undefined,
  micStream: undefined,
});
