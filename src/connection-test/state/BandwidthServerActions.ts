/*
 * Turns what a measurement has to tell into dispatched actions, first for the download and then
 * for the upload. Speeds travel on as the strings they came in, and BandwidthTestStore turns them
 * into numbers only where it compares or draws them.
 */
import { dispatch } from '@/core/dispatcher';

/** What the probe finds out. */
export const BandwidthServerActions = {
  downloadTestWaiting: () => dispatch({ type: 'DOWNLOAD_TEST_WAITING' }),
  downloadTestStarted: () => dispatch({ type: 'DOWNLOAD_TEST_STARTED' }),
  downloadTestProgress: (speed: string) => dispatch({ type: 'DOWNLOAD_TEST_PROGRESS', speed }),
  downloadTestError: () => dispatch({ type: 'DOWNLOAD_TEST_ERROR' }),
  // BandwidthTestStore has no handler for this, so its phase stays "download" until the upload is
  // waiting.
  downloadTestDone: () => dispatch({ type: 'DOWNLOAD_TEST_DONE' }),
  uploadTestWaiting: () => dispatch({ type: 'UPLOAD_TEST_WAITING' }),
  uploadTestStarted: () => dispatch({ type: 'UPLOAD_TEST_STARTED' }),
  uploadTestProgress: (speed: string) => dispatch({ type: 'UPLOAD_TEST_PROGRESS', speed }),
  uploadTestError: () => dispatch({ type: 'UPLOAD_TEST_ERROR' }),
  uploadTestDone: () => dispatch({ type: 'UPLOAD_TEST_DONE' }),
};
