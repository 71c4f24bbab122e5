/*
 * Ties a video element to a StreamPlayback for as long as the component is mounted. The element's
 * events go to the playback first and then to the caller's own handlers, and what the playback
 * finds out comes back through callbacks. A parent can unmute or start the stream through the ref.
 */
import { type ComponentProps, type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { Alert } from '@/ui/alert/Alert';
import { Text } from '@/ui/text';
import { type AutoplayState, StreamPlayback } from './StreamPlayback';

export interface PlayerHandle {
  unmutePlayer(): void;
  unpausePlayer(): void;
}

type Props = {
  ref?: Ref<PlayerHandle>;
  /** The stream that it plays from now on: another one needs another player. */
  url: string;
  autoplay: boolean;
  onAutoplayResolved: (state: AutoplayState) => void;
  usePool: boolean;
  hideControls?: boolean;
  /** From 0 to 1. */
  volume: number;
  videoProps?: ComponentProps<'video'>;
};

/** Plays a live stream. */
export function HLSPlayer({ ref, url, hideControls = false, volume, videoProps, ...options }: Props) {
  const video = useRef<HTMLVideoElement>(null);
  const playback = useRef<StreamPlayback>(null);
  const [isSupported, setSupported] = useState(true);
  // biome-ignore lint/correctness/useExhaustiveDependencies: one stream for as long as it is there
  useEffect(() => {
    // A relative url is completed with the page's origin, as pooledAddress matches only a full
    // https address. The playback keeps the options of the first render, callbacks included.
    const player = new StreamPlayback(video.current!, new URL(url, location.origin).href, {
      ...options,
      onUnsupported: () => setSupported(false),
    });
    playback.current = player;
    void player.start();
    return () => player.end();
  }, []);
  useEffect(() => {
    if (video.current) video.current.volume = volume;
  }, [volume]);
  // The handle is there before the effect above has made the playback, hence the optional calls:
  // until then they do nothing.
  useImperativeHandle(
    ref,
    () => ({
      unmutePlayer: () => playback.current?.unmute(),
      unpausePlayer: () => playback.current?.unpause(),
    }),
    [],
  );

  if (!isSupported)
    return <Alert open type="error" message={<Text id="live_stream.playback_not_supported" />} />;
  // The ref and the three handlers come after the spread, so videoProps can't displace them. That
  // is why each handler calls the caller's one itself.
  return (
    <video
      className="live-stream__video"
      playsInline
      autoPlay={options.autoplay}
      controls={!hideControls}
      {...videoProps}
      ref={video}
      onCanPlayThrough={(event) => {
        playback.current?.canPlayThrough();
        videoProps?.onCanPlayThrough?.(event);
      }}
      onPlaying={(event) => {
        playback.current?.playing();
        videoProps?.onPlaying?.(event);
      }}
      onPause={(event) => {
        // without controls nobody could go on
        const { ended } = event.currentTarget;
        // After an earlier press the stream simply goes on; without one the browser may refuse, so
        // the overlay is asked for. The end of the stream is a pause too, but nothing is left to
        // play.
        if (hideControls && !ended) {
          if (playback.current?.hasInteracted) playback.current.unpause();
          else options.onAutoplayResolved('blocked');
        }
        videoProps?.onPause?.(event);
      }}
    />
  );
}
