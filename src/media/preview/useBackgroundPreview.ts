import { useEffect, useRef, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Logger } from '@/core/errors';
import { VideoInputStore } from '../devices/VideoInputStore';
import { type BackgroundEffect, BackgroundEffects } from '../effects';

interface Shown {
  readonly camera: MediaStream;
  /** Nothing: the background can't be had. */
  readonly stream: MediaStream | undefined;
}

export interface BackgroundPreview {
  /** What others would see; nothing while that isn't ready. */
  readonly stream: MediaStream | null;
  readonly hasFailed: boolean;
  /** The camera is open, and its background still on its way. */
  readonly isLoading: boolean;
}

export const asItIs = (stream: MediaStream | null): BackgroundPreview => ({
  stream,
  hasFailed: false,
  isLoading: false,
});

/** Shows a camera as the others will see it, with the chosen background; never the room that people hide. */
export function useBackgroundPreview(camera: MediaStream | null | undefined): BackgroundPreview {
  const settings = useStore(VideoInputStore, VideoInputStore.getVBSettings);
  const isOn = settings?.enabled === true;
  const url = settings?.url;
  const wantedUrl = useRef(url);
  wantedUrl.current = url;
  const effect = useRef<BackgroundEffect>(undefined);
  const [shown, setShown] = useState<Shown>();

  useEffect(() => {
    if (!camera || !isOn) return;
    let isGone = false;
    const begin = async () => {
      const made = await BackgroundEffects.create();
      if (isGone) return;
      effect.current = made;
      await made.setBackgroundImage(wantedUrl.current);
      await made.init(camera);
      if (isGone) return made.stopEffect();
      made.onFailed = () => setShown({ camera, stream: undefined });
      setShown({ camera, stream: made.startEffect(camera) });
    };
    begin().catch((error) => {
      if (isGone) return;
      Logger.error('Background preview', error);
      setShown({ camera, stream: undefined });
    });
    return () => {
      isGone = true;
      effect.current?.stopEffect();
      effect.current = undefined;
      setShown(undefined);
    };
  }, [camera, isOn]);
  useEffect(() => void effect.current?.setBackgroundImage(url), [url]);

  if (!camera || settings?.enabled === false) return asItIs(camera ?? null);
  if (shown?.camera !== camera) return { stream: null, hasFailed: false, isLoading: true };
  return { stream: shown.stream ?? null, hasFailed: !shown.stream, isLoading: false };
}
