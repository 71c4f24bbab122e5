/*
 * Renders the audio or video element and ties it to a `MediaPlayback` in both directions. The
 * element is attached to the playback, which sets its volume, mute and play state; its events
 * write time, progress, duration and play state back. A plain file gets its address as `src`,
 * while an HLS stream is fed in by an effect once element and address are both there. Failures
 * show a toast, and those that end playback also reset it through `stop()`.
 */
import { type SyntheticEvent, useEffect, useState } from 'react';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import type { MediaPlayback } from './MediaPlayback';

export type MediaType = 'audio' | 'video' | 'hls' | 'youtube';

type Props = {
  playback: MediaPlayback;
  type: Exclude<MediaType, 'youtube'>;
  /** Empty until it is to be loaded. */
  address: string;
  /**
   * Reaches the element through `rest`, together with `crossOrigin`.
   */
  loop: boolean;
  crossOrigin: 'anonymous' | 'use-credentials' | undefined;
  className: string;
  getInternalPlayer: ((element: HTMLMediaElement) => void) | undefined;
};

/** In seconds. */
const loadedUntil = ({ buffered }: HTMLMediaElement) =>
  buffered.length ? buffered.end(buffered.length - 1) : 0;

/** Feeds a stream into the element; Safari reads them by itself. */
async function readStream(
  element: HTMLMediaElement,
  address: string,
  onError: (isFatal: boolean, isNetwork: boolean) => void,
) {
  // `canPlayType` answers with an empty string when the browser can't play the type.
  if (element.canPlayType('application/vnd.apple.mpegurl')) {
    element.src = address;
    return () => element.removeAttribute('src');
  }
  // Imported on demand, so players of plain files, and browsers that read streams themselves,
  // don't load the library.
  const { default: Hls } = await import('hls.js/light');
  const stream = new Hls();
  stream.on(Hls.Events.ERROR, (_, { type, fatal }) => onError(fatal, type === Hls.ErrorTypes.NETWORK_ERROR));
  stream.loadSource(address);
  stream.attachMedia(element);
  return () => stream.destroy();
}

const sayNetworkError = () => void Toasts.error(<Text id="media_player.error.network_issue" />);

/** What is heard and seen. It does what the playback says, and tells it where it is. */
export function MediaSource({ playback, type, address, className, getInternalPlayer, ...rest }: Props) {
  // Kept in state and not in a ref, so that the effects run again when the element comes or goes.
  const [element, setElement] = useState<HTMLMediaElement | null>(null);
  useEffect(() => {
    // Attaching applies the current state at once, so a `play()` from before the element existed
    // takes effect here. The cleanup detaches it, lest the playback go on driving an element that
    // is gone.
    playback.attach(element);
    return () => playback.attach(null);
  }, [playback, element]);

  const fail = () => {
    playback.stop();
    Toasts.error(<Text id="media_player.error" />);
  };
  const isStream = type === 'hls';
  // biome-ignore lint/correctness/useExhaustiveDependencies: a failure is told to whoever plays now
  useEffect(() => {
    if (!isStream || !element || !address) return undefined;
    let end: (() => void) | undefined;
    // `readStream` is asynchronous, so the cleanup may run before there is anything to stop. The
    // flag makes a late result stop itself; otherwise an old stream would stay attached to the
    // element.
    let isGone = false;
    void readStream(element, address, (isFatal, isNetwork) => {
      if (isNetwork) sayNetworkError();
      else if (isFatal) fail();
    }).then(
      (stop) => {
        if (isGone) stop();
        else end = stop;
      },
      // The code that reads streams didn't come.
      () => isGone || fail(),
    );
    return () => {
      isGone = true;
      end?.();
    };
  }, [isStream, element, address]);

  const own = ({ currentTarget }: SyntheticEvent<HTMLMediaElement>) => currentTarget;
  const props = {
    ...rest,
    id: 'player',
    ref: setElement as never,
    className,
    src: isStream || !address ? undefined : address,
    preload: 'metadata',
    onPlay: playback.started,
    // Browsers also fire `pause` when the media reaches its end. That one is skipped, and
    // `onEnded` settles `isPlaying`.
    onPause: (event: SyntheticEvent<HTMLMediaElement>) => own(event).ended || playback.pause(),
    // Uses `set` and not `seekTo`, which would write the time back to the element and make it seek
    // at every update.
    onTimeUpdate: (event: SyntheticEvent<HTMLMediaElement>) =>
      playback.set({ currentTime: own(event).currentTime, progress: loadedUntil(own(event)) }),
    onProgress: (event: SyntheticEvent<HTMLMediaElement>) =>
      playback.set({ progress: loadedUntil(own(event)) }),
    onDurationChange: (event: SyntheticEvent<HTMLMediaElement>) =>
      playback.set({ duration: own(event).duration }),
    onSeeked: () => playback.set({ seekToQueue: null }),
    // May fire again after a seek; `ready()` does nothing unless a play is queued.
    onCanPlay: (event: SyntheticEvent<HTMLMediaElement>) => {
      getInternalPlayer?.(own(event));
      playback.ready();
    },
    onEnded: () => playback.set({ isPlaying: rest.loop }),
    onError: (event: SyntheticEvent<HTMLMediaElement>) => {
      // Without an address there is nothing to fail; a stream tells of its errors itself.
      const { error } = own(event);
      if (!address || isStream || error?.code === MediaError.MEDIA_ERR_ABORTED) return;
      // A network error only shows its message and leaves the playback as it is; other errors go
      // through `fail`, which resets it.
      if (error?.code === MediaError.MEDIA_ERR_NETWORK) sayNetworkError();
      else fail();
    },
  };
  return type === 'audio' ? (
    <audio {...props} />
  ) : (
    <video playsInline onClick={playback.playPause} {...props} />
  );
}
