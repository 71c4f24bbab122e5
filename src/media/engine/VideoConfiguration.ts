/*
 * Holds default settings for the conferencing library, grouped by connection, start-up and tracks;
 * all of it is plain data except the factory of the voice activity processor.
 */
import { type ConnectionOptions, type LibraryOptions, LogLevels } from '../conferencing';
import { WIDE } from '../devices/pictures';

interface TrackConstraints {
  /**
   * Spelled out because the DOM type alone would also allow a missing height or a bare number.
   */
  constraints: { video: MediaTrackConstraints & { height: { ideal: number } } };
  desktopSharingFrameRate: { min: number; max: number };
}

/** How the engine sets the conferencing library up. The meeting's own configuration is merged into it. */
export const VideoConfiguration = {
  connection: {
    logLevel: LogLevels.WARN,
    // The module is loaded at the first call only, and a failed load rejects the returned promise.
    createVoiceActivityProcessor: async () =>
      (await import('../effects/speech/RnnoiseProcessor')).RnnoiseProcessor.create(),
  } as ConnectionOptions,
  init: { enableSourceNameRewriting: false } as LibraryOptions,
  tracks: {
    constraints: {
      video: { height: { ideal: 360 }, aspectRatio: { ideal: WIDE }, frameRate: { ideal: 30, max: 30 } },
    },
    desktopSharingFrameRate: { min: 5, max: 30 },
  } as TrackConstraints,
};
