import { conferencingLibrary, type TrackEffect } from '../conferencing';

/** The effect behind the camera's picture. Whoever has one puts it into the library's `effects.background`. */
export interface BackgroundEffect extends TrackEffect {
  isRunning(): boolean;
  setBackgroundImage(url: string | undefined): Promise<void>;
  init(stream: MediaStream): Promise<void>;
}
/** An effect that tells when it works. */
export interface StartingEffect extends TrackEffect {
  isRunning(): Promise<void>;
}

export const backgroundEffect = () =>
  conferencingLibrary()?.effects?.background as BackgroundEffect | undefined;

/** Makes the effect that keeps noise out of the microphone. Nothing where that isn't offered. */
export const NoiseSuppression: { createEffect?: () => StartingEffect } = {};
