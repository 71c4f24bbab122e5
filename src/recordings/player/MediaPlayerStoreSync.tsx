import { useEffect } from 'react';
import type { MediaPlayback, PlaybackState } from './MediaPlayback';

/** What a store asks of its player: each request once, by the event's name. */
export interface PlayerRequests {
  PLAY: [];
  PAUSE: [];
  PLAY_PAUSE: [];
  SEEK_TO: [seconds: number];
  QUEUE_SEEK_TO: [seconds: number];
  QUEUE_PLAY: [];
}
export interface PlayerStore {
  listen<K extends keyof PlayerRequests>(
    event: K,
    listener: (...args: PlayerRequests[K]) => void,
  ): () => void;
}
/** How the store hears where its player is. */
export interface PlayerReports {
  reportPlaying(isPlaying: boolean): void;
  reportTime(seconds: number): void;
  reportDuration(seconds: number): void;
}

type Props = {
  storeToWatch: PlayerStore;
  storeActions: PlayerReports;
  playback: MediaPlayback;
  state: PlaybackState;
};

/** Lets a store drive the player, and see where it is. */
export function MediaPlayerStoreSync({ storeToWatch, storeActions, playback, state }: Props) {
  useEffect(() => {
    const ends = [
      storeToWatch.listen('PLAY', playback.play),
      storeToWatch.listen('PAUSE', playback.pause),
      storeToWatch.listen('PLAY_PAUSE', playback.playPause),
      storeToWatch.listen('SEEK_TO', playback.seekTo),
      storeToWatch.listen('QUEUE_SEEK_TO', playback.queueSeekTo),
      storeToWatch.listen('QUEUE_PLAY', playback.queuePlay),
    ];
    return () => {
      for (const end of ends) end();
    };
  }, [storeToWatch, playback]);
  const { isPlaying, currentTime, duration } = state;
  useEffect(() => storeActions.reportPlaying(isPlaying), [storeActions, isPlaying]);
  useEffect(() => storeActions.reportTime(currentTime), [storeActions, currentTime]);
  useEffect(() => storeActions.reportDuration(duration), [storeActions, duration]);
  return null;
}
