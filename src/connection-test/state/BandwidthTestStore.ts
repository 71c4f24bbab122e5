/*
 * Follows one bandwidth run from waiting through download and upload to a verdict. The probe's
 * actions move the phase and overwrite the latest speed for each direction, and the getters derive
 * everything the page asks for from that state. The verdict falls once, when the upload is done,
 * from the last speeds reported. An error in either direction ends the run at once as failed.
 */
import type { Nothing } from '@/core/dispatcher';
import { type TestState, TestStore } from './TestStore';

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    BANDWIDTH_TEST_TESTING: Nothing;
    DOWNLOAD_TEST_WAITING: Nothing;
    DOWNLOAD_TEST_STARTED: Nothing;
    DOWNLOAD_TEST_PROGRESS: { speed: string };
    DOWNLOAD_TEST_ERROR: Nothing;
    DOWNLOAD_TEST_DONE: Nothing;
    UPLOAD_TEST_WAITING: Nothing;
    UPLOAD_TEST_STARTED: Nothing;
    UPLOAD_TEST_PROGRESS: { speed: string };
    UPLOAD_TEST_ERROR: Nothing;
    UPLOAD_TEST_DONE: Nothing;
  }
}

/** Megabits a second as the probe writes them ("12.34"); the number 0 until it has measured any. */
export type Speed = string | 0;

interface BandwidthTestState extends TestState {
  readonly phase?: 'waitingForDownload' | 'download' | 'waitingForUpload' | 'upload' | 'done' | undefined;
  readonly downloadSpeed: Speed;
  readonly uploadSpeed: Speed;
  readonly failedWithNetworkError: boolean;
}

/** Less than that, and a call breaks up. */
const SLOWEST_DOWNLOAD = 0.5;
const SLOWEST_UPLOAD = 0.25;
/** The gauge's needle turns from -135 to 135 degrees. */
const GAUGE_DEGREES = 270;
const GAUGE_MBPS = 50;

/**
 * Maps 0 to 50 Mbps onto the arc and holds anything faster at its end: 25 gives 135 - 135 = 0, 50
 * gives 270 - 135 = 135, and 900 is capped at 270 before the subtraction, so it gives 135 too.
 */
const degreesOf = (speed: Speed) =>
  Math.min((Number(speed) / GAUGE_MBPS) * GAUGE_DEGREES, GAUGE_DEGREES) - GAUGE_DEGREES / 2;

const initial: BandwidthTestState = {
  testing: false,
  downloadSpeed: 0,
  uploadSpeed: 0,
  failedWithNetworkError: false,
};
/**
 * Holds neither phase nor speeds, so after an error the state keeps the phase it broke in and what
 * was measured until then.
 */
const broken = { testing: false, outcome: 'failed', failedWithNetworkError: true } as const;

class BandwidthTest extends TestStore<BandwidthTestState> {
  protected override handlers = this.handle({
    // The initial state has no phase or outcome key, and Object.assign leaves keys it isn't given
    // alone. Without the two explicit undefined values a second run would begin with the verdict
    // of the first.
    BANDWIDTH_TEST_TESTING: (state) =>
      void Object.assign(state, { phase: undefined, outcome: undefined, ...initial, testing: true }),
    DOWNLOAD_TEST_WAITING: (state) => void Object.assign(state, { phase: 'waitingForDownload' }),
    DOWNLOAD_TEST_STARTED: (state) => void Object.assign(state, { phase: 'download' }),
    DOWNLOAD_TEST_PROGRESS: (state, { speed }) => {
      state.downloadSpeed = speed;
    },
    DOWNLOAD_TEST_ERROR: (state) => void Object.assign(state, broken),
    UPLOAD_TEST_WAITING: (state) => void Object.assign(state, { phase: 'waitingForUpload' }),
    UPLOAD_TEST_STARTED: (state) => void Object.assign(state, { phase: 'upload' }),
    UPLOAD_TEST_PROGRESS: (state, { speed }) => {
      state.uploadSpeed = speed;
    },
    UPLOAD_TEST_ERROR: (state) => void Object.assign(state, broken),
    // The phase stays "testing", so that the page shows what was measured.
    UPLOAD_TEST_DONE: (state) => {
      // Both limits are exclusive: "0.50" down fails whatever the upload is. A direction that
      // never reported is still 0 and fails as well.
      const isFast =
        Number(state.downloadSpeed) > SLOWEST_DOWNLOAD && Number(state.uploadSpeed) > SLOWEST_UPLOAD;
      state.phase = 'done';
      state.outcome = isFast ? 'successful' : 'failed';
    },
  });

  failedWithNetworkError = (): boolean => this.state.failedWithNetworkError;
  isWaitingForDownload = (): boolean => this.state.phase === 'waitingForDownload';
  isRunningDownloadTest = (): boolean => this.state.phase === 'download';
  isWaitingForUpload = (): boolean => this.state.phase === 'waitingForUpload';
  isRunningUploadTest = (): boolean => this.state.phase === 'upload';
  areTestsDone = (): boolean => this.state.phase === 'done';
  getDownloadSpeed = (): Speed => this.state.downloadSpeed;
  getUploadSpeed = (): Speed => this.state.uploadSpeed;

  /** Where the gauge's needle stands. */
  getSpeedometerDegrees = (): number => {
    const { phase, downloadSpeed, uploadSpeed } = this.state;
    // Before the first phase the needle rests at 0, the middle of the arc. Once there is a phase,
    // waiting and done count as speed 0 and put it at -135.
    if (!phase) return 0;
    return degreesOf(phase === 'download' ? downloadSpeed : phase === 'upload' ? uploadSpeed : 0);
  };
}

export const BandwidthTestStore = new BandwidthTest(initial);
