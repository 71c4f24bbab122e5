import { useEffect } from 'react';
import type { Episode } from '../data';

const LOOK_MS = 15_000;
const SOON_MS = 3600_000;

/** A live event that nobody can watch any more. */
export const isOver = ({ episode_type, active, end_time }: Episode) =>
  episode_type === 'live_event' && !active && Date.parse(end_time ?? '') < Date.now();

/** On now, or any minute. */
const isNear = (episode: Episode) =>
  episode.episode_type === 'live_event' &&
  !isOver(episode) &&
  Date.parse(episode.start_time) - Date.now() < SOON_MS;

/** Whoever comes early sees the live stream begin, and whoever stays sees that it has ended. */
export function useLiveNews(episode: Episode | null | undefined, again: (quietly: boolean) => Promise<void>) {
  useEffect(() => {
    if (!episode) return undefined;
    const timer = setInterval(() => isNear(episode) && void again(true), LOOK_MS);
    return () => clearInterval(timer);
  }, [episode, again]);
}
