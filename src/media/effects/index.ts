import type { TrackEffect } from '../conferencing';

/** What stands behind the person in the camera's picture. One for each stream. */
export interface BackgroundEffect extends TrackEffect {
  isRunning(): boolean;
  /** Without an address, the room is blurred. */
  setBackgroundImage(url: string | undefined): Promise<boolean>;
  /** Ends when the stream can start with its background. */
  init(stream: MediaStream): Promise<void>;
  /** Called once when the effect can't go on. */
  onFailed: ((error: unknown) => void) | undefined;
}
/** An effect that tells when it works. */
export interface StartingEffect extends TrackEffect {
  isRunning(): Promise<void>;
}

export const BackgroundEffects = {
  /** Creates an effect. The code comes with the first one, the model when that is prepared. */
  create: async (): Promise<BackgroundEffect> => {
    const { BackgroundEffect } = await import('./background/BackgroundEffect');
    return new BackgroundEffect();
  },
};

/** Makes the effect that keeps noise out of the microphone, ready to start. */
export const NoiseSuppression = {
  createEffect: async (): Promise<StartingEffect> => {
    const { NoiseSuppressionEffect } = await import('./noise/NoiseSuppressionEffect');
    return NoiseSuppressionEffect.create();
  },
};
