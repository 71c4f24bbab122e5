import { Logger } from '@/core/errors';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { MediaActions } from '../../actions/MediaActions';
import type { LocalTrack } from '../../conferencing';
import { VideoInputStore } from '../../devices/VideoInputStore';
import { type BackgroundEffect, BackgroundEffects } from '../../effects';

/** Long enough to read why the camera is off. */
const READING_MS = 20_000;

const effects = new WeakMap<LocalTrack, BackgroundEffect>();

export const hasBackground = (camera: LocalTrack): boolean => effects.get(camera)?.isRunning() ?? false;

/** The real room must not take the place of a background that fails: then nothing is sent, and people know why. */
export function tellWithoutBackground(error: unknown): void {
  Logger.error('Background effect', error);
  Toasts.error(<Text id="virtual_backgrounds.camera_stays_off" />, { autoClose: READING_MS });
}

/** Switches a camera off whose background can't be shown any more. */
export function giveCameraUp(error: unknown): void {
  MediaActions.disableCamera();
  tellWithoutBackground(error);
}

async function prepare(camera: LocalTrack, url: string | undefined): Promise<BackgroundEffect> {
  const effect = await BackgroundEffects.create();
  if (!effect.isEnabled(camera)) throw new Error('Effect cannot be applied');
  try {
    await effect.setBackgroundImage(url);
    await effect.init(camera.originalStream);
    return effect;
  } catch (error) {
    effect.stopEffect();
    throw error;
  }
}

/** Waits for an effect; no longer when the viewer chooses to be seen as they are, which needs none. */
async function unlessTakenBack(preparing: Promise<BackgroundEffect>): Promise<BackgroundEffect | undefined> {
  let stopListening = (): void => undefined;
  const takenBack = new Promise<undefined>((resolve) => {
    stopListening = VideoInputStore.listen('CHANGE', () => {
      if (VideoInputStore.getVBSettings()?.enabled === false) resolve(undefined);
    });
  });
  const effect = await Promise.race([preparing, takenBack]).finally(stopListening);
  if (!effect)
    preparing.then(
      (late) => late.stopEffect(),
      () => undefined,
    );
  return effect;
}

/** Puts a background behind the viewer, or another one in its place. Fails where that can't be done. */
export async function putBackground(camera: LocalTrack, url: string | undefined): Promise<void> {
  const running = effects.get(camera);
  if (running?.isRunning()) {
    await running.setBackgroundImage(url);
    return;
  }
  const effect = await unlessTakenBack(prepare(camera, url));
  if (!effect) return;
  try {
    await camera.setEffect(effect);
  } catch (error) {
    effect.stopEffect();
    throw error;
  }
  effects.set(camera, effect);
  effect.onFailed = giveCameraUp;
}

export async function removeBackground(camera: LocalTrack): Promise<void> {
  effects.delete(camera);
  await camera.setEffect(undefined);
}
