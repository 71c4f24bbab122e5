import { useEffect } from 'react';
import type { Episode } from '../data';

const LOOK_MS = 15_000;
const SOON_MS = 3600_000;

/** A live event that nobody can watch any more. */
export const isOver = ({ episode_type, active, end_time }: Episode) =>
  episode_type === 'live_event' && !active && Date.parse(end_time ?? '') < Date.now();

/** Not to be seen yet, but any minute now. */
const isAwaited = (episode: Episode) =>
  episode.episode_type === 'live_event' &&
  !episode.watch_path &&
  !isOver(episode) &&
  Date.parse(episode.start_time) - Date.now() < SOON_MS;

/** Whoever comes early sees the live stream begin: asks again while it is awaited. */
export function useLiveStart(
  episode: Episode | null | undefined,
  again: (quietly: boolean) => Promise<void>,
) {
  useEffect(() => {
    if (!episode) return undefined;
    const timer = setInterval(() => isAwaited(episode) && void again(true), LOOK_MS);
    return () => clearInterval(timer);
  }, [episode, again]);
}
