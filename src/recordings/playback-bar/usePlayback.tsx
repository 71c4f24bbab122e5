import { useCallback, useEffect, useRef, useState } from 'react';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';

export interface PlaybackOptions {
  /** Loaded with the first play. */
  url: string;
  /** Plays by itself, this long after it came. */
  autoplay?: boolean;
  autoplayTimeout?: number;
  /** Says nothing when it can't play, and offers to try by hand. */
  ignoreError?: boolean;
  onPlaySuccess?: () => void;
  /** The sound has come to its end. */
  onAudioFinished?: () => void;
}

const INITIAL = {
  time: '00:00:00',
  percentPlayed: 0,
  isPlaying: false,
  isExpanded: false,
  /** The browser doesn't know such sounds. */
  isDisabled: false,
  wasEverPaused: false,
};

const clock = (seconds: number) => new Date(seconds * 1000).toISOString().slice(11, 19);

function whereIs({ currentTime, duration }: HTMLAudioElement) {
  const share = duration > 0 ? currentTime / duration : 0;
  return { time: clock(currentTime), percentPlayed: Math.round(share * 100) };
}

/** One sound, and what its controls show and do. */
export function usePlayback(options: PlaybackOptions) {
  const [state, setState] = useState(INITIAL);
  const current = useRef(options);
  current.current = options;
  const sound = useRef<HTMLAudioElement>(undefined);
  const pending = useRef<ReturnType<typeof setTimeout>>(undefined);
  const update = useCallback(
    (change: Partial<typeof INITIAL>) => setState((before) => ({ ...before, ...change })),
    [],
  );

  const play = useCallback(async () => {
    const audio = sound.current;
    if (!audio) return;
    const { url, ignoreError } = current.current;
    if (!audio.src) audio.src = url;
    let isPlaying = true;
    try {
      await audio.play();
    } catch (error) {
      // A press on "stop" before it began isn't a failure.
      if ((error as Error).name === 'AbortError') return;
      isPlaying = false;
    }
    if (sound.current !== audio) return;
    if (!isPlaying && !ignoreError) {
      const isUnknown = !audio.canPlayType('audio/mpeg');
      if (isUnknown) update({ isDisabled: true });
      Toasts.error(<Text id={isUnknown ? 'recordings.unsupported_playback' : 'recordings.playback_error'} />);
      return;
    }
    update({ isPlaying, wasEverPaused: !isPlaying, isExpanded: true });
    current.current.onPlaySuccess?.();
  }, [update]);

  const pause = useCallback(() => {
    clearTimeout(pending.current);
    sound.current?.pause();
    update({ wasEverPaused: true });
  }, [update]);

  const stop = useCallback(() => {
    clearTimeout(pending.current);
    const audio = sound.current;
    if (!audio) return;
    audio.pause();
    audio.currentTime = 0;
    // what began by itself needs a button to begin again
    setState({ ...INITIAL, wasEverPaused: true });
  }, []);

  /** To this part of the whole. */
  const seek = useCallback(
    (share: number) => {
      const audio = sound.current;
      if (!audio || !Number.isFinite(audio.duration)) return;
      audio.currentTime = share * audio.duration;
      update(whereIs(audio));
    },
    [update],
  );

  useEffect(() => {
    const audio = new Audio();
    sound.current = audio;
    const ends = new AbortController();
    const { signal } = ends;
    audio.addEventListener('timeupdate', () => update(whereIs(audio)), { signal });
    audio.addEventListener('pause', () => update({ isPlaying: false, wasEverPaused: true }), { signal });
    audio.addEventListener(
      'ended',
      () => {
        stop();
        current.current.onAudioFinished?.();
      },
      { signal },
    );
    const { autoplay, autoplayTimeout = 0 } = current.current;
    if (autoplay) pending.current = setTimeout(play, autoplayTimeout);
    return () => {
      clearTimeout(pending.current);
      ends.abort();
      sound.current = undefined;
      audio.pause();
      audio.removeAttribute('src');
      audio.load();
    };
  }, [play, stop, update]);

  return { state, play, pause, stop, seek };
}
