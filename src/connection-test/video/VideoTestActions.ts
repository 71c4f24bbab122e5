import { dispatch } from '@/core/dispatcher';
import { TestVideoEngine } from './TestVideoEngine';
import { VideoTestStore } from './VideoTestStore';

/** What the page asks of the video test. */
export const VideoTestActions = {
  /** Begins, or begins again. */
  async setTesting(): Promise<void> {
    dispatch({ type: 'VIDEO_TEST_TESTING' });
    try {
      await TestVideoEngine.init();
    } catch {
      // told already, or nobody waits for it any more
      return;
    }
    // who has said meanwhile that they see nothing wants no camera
    if (VideoTestStore.isTesting()) await TestVideoEngine.startSender();
  },
  /** The connections stay for another try. */
  setFailed(): void {
    dispatch({ type: 'VIDEO_TEST_FAILED' });
    TestVideoEngine.stop();
  },
  setSuccessful(): void {
    dispatch({ type: 'VIDEO_TEST_SUCCESSFUL' });
    TestVideoEngine.cleanUp();
  },
  cleanUp: () => TestVideoEngine.cleanUp(),
};
