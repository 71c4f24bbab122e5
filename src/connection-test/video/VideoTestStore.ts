/*
 * Tracks the video test through its phases and holds the stream that came back from the service.
 * Actions that change the phase go through one helper, which replaces the error and drops the
 * stream along with it. Track events then set or clear the stream within a phase.
 */
import { castDraft, type Draft } from 'immer';
import { ResettableStore } from '../state/TestStore';

/** Why the test failed: with "video." before it, the id of the text that says so. */
type VideoTestError =
  | 'video_connection_error'
  | 'webrtc_permission_denied'
  | 'video_webrtc_camera_not_found'
  | 'video_test_failed';

interface VideoTestState {
  readonly phase: 'idle' | 'testing' | 'failed' | 'successful';
  readonly error: VideoTestError | undefined;
  /** The picture never left this computer. */
  readonly isLocal: boolean;
  /** What came back. */
  readonly remoteStream: MediaStream | undefined;
}

/**
 * An omitted error is written as undefined, which clears the one from the last try. The way of the
 * picture, isLocal, is left alone: connections survive a failed try, and without a new join nobody
 * would tell it again.
 */
const enter =
  (phase: VideoTestState['phase'], error?: VideoTestError) =>
  (state: Draft<VideoTestState>): void =>
    void Object.assign(state, { phase, error, remoteStream: undefined });

/** How the test of the camera's way to the service and back stands. */
class VideoTests extends ResettableStore<VideoTestState> {
  protected override handlers = this.handle({
    VIDEO_TEST_TESTING: enter('testing'),
    VIDEO_TEST_SUCCESSFUL: enter('successful'),
    VIDEO_TEST_FAILED: enter('failed', 'video_test_failed'),
    VIDEO_CONNECTION_ERROR: enter('failed', 'video_connection_error'),
    WEBRTC_PERMISSION_DENIED: enter('failed', 'webrtc_permission_denied'),
    VIDEO_WEBRTC_CAMERA_NOT_FOUND: enter('failed', 'video_webrtc_camera_not_found'),
    VIDEO_TEST_REACH: (state, { isLocal }) => {
      state.isLocal = isLocal;
    },
    RECEIVE_REMOTE_VIDEO_TRACK: (state, { payloads }) => {
      // The last payload wins. A track without a stream leaves the present one in place.
      const stream = payloads.at(-1)?.track.stream;
      if (stream) state.remoteStream = castDraft(stream);
    },
    REMOTE_VIDEO_TRACK_STOPPED: (state, { payloads }) => {
      // Compared by identity, so the end of a stream that has already been replaced doesn't take
      // away its successor.
      if (payloads.some(({ track }) => track.stream === this.state.remoteStream))
        state.remoteStream = undefined;
    },
  });

  isTesting = () => this.state.phase === 'testing';
  isFailed = () => this.state.phase === 'failed';
  isSuccessful = () => this.state.phase === 'successful';
  /**
   * Idle counts as not completed, just like testing.
   */
  isCompleted = () => this.isFailed() || this.isSuccessful();
  isLocal = () => this.state.isLocal;
  getError = () => this.state.error;
  getRemoteStream = () => this.state.remoteStream;
}

export const VideoTestStore = new VideoTests({
  phase: 'idle',
  error: undefined,
  isLocal: false,
  remoteStream: undefined,
});
