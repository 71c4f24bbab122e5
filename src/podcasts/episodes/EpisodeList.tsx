import { type ReactNode, useEffect, useRef, useState } from 'react';
import type { EpisodeType } from '@/core/constants/podcasts';
import { getTime } from '@/core/formats';
import { RequestHelper, settle } from '@/core/requests';
import { Badge } from '@/ui/badge/Badge';
import { classes } from '@/ui/classes';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { Icon } from '@/ui/icon/Icon';
import { scrollIfNeeded } from '@/ui/layout/scrolling';
import { Link } from '@/ui/link/Link';
import { Loading } from '@/ui/loading/Loading';
import { Text } from '@/ui/text';
import type { Episode, Show } from '../data';
import type { ListStyle } from '../manager/ListStyleSwitch';
import { useAsked } from '../useAsked';
import { EpisodePlayer } from './EpisodePlayer';
import './episodes.css';

/** How often the service is asked whether a recording is ready. */
const LOOK_MS = 10_000;

export interface Played {
  readonly id: number;
  readonly isOn: boolean;
}

interface ListProps {
  show: Show;
  type: EpisodeType;
  upcoming?: boolean;
  /** What else is known of them, such as their number. Asks again when that becomes something else. */
  news?: string | number;
  style?: ListStyle;
  heading?: ReactNode;
  empty?: ReactNode;
  /** Where its name leads. */
  pathOf?: (episode: Episode) => string;
  actions?: (episode: Episode) => ReactNode;
  /** What its host can do with it. `changed`: the list is another one now. */
  edit?: (episode: Episode, changed: () => void) => ReactNode;
  /** Hears which episode is the newest that can be heard. */
  onNewest?: (episode: Episode | undefined) => void;
  /** The episode that a button elsewhere starts or stops: a new record each time. */
  played?: Played | undefined;
  /** Hears whether the newest one plays. */
  onPlaying?: (isPlaying: boolean) => void;
}

/** What everybody hears: hosts get more of their own shows, which is nothing for their public page. */
const isOut = ({ episode_type, start_time, sounds = [] }: Episode) =>
  episode_type !== 'podcast' || (sounds.length > 0 && Date.parse(start_time) <= Date.now());

/** Whether an episode's sound may come any moment, perhaps from another window. */
const isAwaited = ({ episode_type, is_processing, sounds = [] }: Episode) =>
  is_processing || (episode_type === 'podcast' && sounds.length === 0);

/** Episodes of one kind. Without `empty` a list that has none isn't there. */
export function EpisodeList({
  show,
  type,
  upcoming = false,
  news,
  style = 'list',
  heading,
  empty,
  pathOf,
  actions,
  edit,
  onNewest,
  played,
  onPlaying,
}: ListProps) {
  const { phase, again } = useAsked(`${show.id} ${type} ${upcoming}`, () =>
    settle(() =>
      RequestHelper.getJSON<readonly Episode[]>('/episodes', {
        show_id: show.id,
        episode_type: type,
        ...(upcoming && { upcoming }),
      }),
    ),
  );
  const known = useRef(news);
  useEffect(() => {
    // the list stays meanwhile: one of its episodes may be playing
    if (known.current !== news) void again(true);
    known.current = news;
  }, [news, again]);
  const isWaiting = Boolean(edit) && phase.is === 'ready' && phase.data.some(isAwaited);
  useEffect(() => {
    if (!isWaiting) return undefined;
    const timer = setInterval(() => void again(true), LOOK_MS);
    return () => clearInterval(timer);
  }, [isWaiting, again]);
  const newest = phase.is === 'ready' ? phase.data.find(isOut) : undefined;
  // biome-ignore lint/correctness/useExhaustiveDependencies: each look at the list brings new records
  useEffect(() => onNewest?.(newest), [newest?.id]);
  if (phase.is === 'loading') return <Loading />;
  if (phase.is === 'failed') return <FetchFailed onRetry={() => void again()} />;
  const episodes = edit ? phase.data : phase.data.filter(isOut);
  if (episodes.length === 0 && !empty) return null;
  return (
    <section className="episode-list">
      {heading && <h2 className="title">{heading}</h2>}
      {episodes.length === 0 && empty}
      <ul className={classes('episodes', style === 'grid' && 'episodes--grid')}>
        {episodes.map((episode) => (
          <EpisodeEntry
            key={episode.id}
            episode={episode}
            to={pathOf?.(episode)}
            played={episode.id === played?.id ? played : undefined}
            onPlaying={episode.id === newest?.id ? onPlaying : undefined}
            edit={edit?.(episode, () => void again(true))}
          >
            {actions?.(episode)}
          </EpisodeEntry>
        ))}
      </ul>
    </section>
  );
}

const DAY = { date: true, abbreviate: true, weekday: false, time: false, timeZone: false } as const;
const LATELY_MS = 300 * 24 * 3600_000;
/** The year only where people wouldn't know it. */
const dayOf = (time: string) =>
  getTime(time, { ...DAY, year: Math.abs(Date.parse(time) - Date.now()) > LATELY_MS });
const clockOf = (time: string) => getTime(time, { ...DAY, date: false, year: false, time: true });

type EntryProps = {
  episode: Episode;
  to?: string | undefined;
  played: Played | undefined;
  onPlaying: ((isPlaying: boolean) => void) | undefined;
  /** What its host can do with it. */
  edit?: ReactNode;
  children?: ReactNode;
};

/** One line of a list: when, what, and its sound, which plays below it. */
function EpisodeEntry({ episode, to, played, onPlaying, edit, children }: EntryProps) {
  const { subject, agenda, start_time, sounds = [], is_processing, active, episode_type } = episode;
  const [isOpen, setOpen] = useState(false);
  const entry = useRef<HTMLLIElement>(null);
  useEffect(() => {
    if (!played) return;
    // a player that isn't there yet begins by itself
    const player = entry.current?.querySelector('audio');
    if (!played.isOn) return player?.pause();
    player?.play().catch(() => undefined);
    setOpen(true);
  }, [played]);
  useEffect(() => {
    if (played?.isOn && isOpen) scrollIfNeeded(entry.current);
  }, [played, isOpen]);
  const seconds = sounds.reduce((sum, sound) => sum + (sound.seconds ?? 0), 0);
  return (
    <li ref={entry} className="episode">
      <time className="episode__time" dateTime={start_time}>
        {dayOf(start_time)}
      </time>
      <div>
        <h2 className="episode__name">{to ? <Link to={to}>{subject}</Link> : subject}</h2>
        {active ? (
          <Badge kind="live">
            <Text id="content_tile.active" />
          </Badge>
        ) : (
          episode_type === 'live_event' && <p className="small quiet">{clockOf(start_time)}</p>
        )}
      </div>
      <div className="episode__do">
        {sounds.length === 0 && is_processing && (
          <span className="small quiet">
            <Text id="show_manager.processing" />
          </span>
        )}
        {sounds.length > 0 && (
          <button type="button" className="link line" aria-expanded={isOpen} onClick={() => setOpen(!isOpen)}>
            <Icon name={isOpen ? 'chevron-up' : 'play'} size="small" />
            <span className="unseen">{subject}:</span>{' '}
            {seconds ? (
              <Text id="call_summary.minutes" values={{ minutes: Math.max(1, Math.round(seconds / 60)) }} />
            ) : (
              <Text id="recordings.play" />
            )}
          </button>
        )}
        {children}
        {edit && <span className="episode__edit">{edit}</span>}
      </div>
      {isOpen && (
        <div className="episode__more">
          {agenda && <p>{agenda}</p>}
          <EpisodePlayer autoPlay episode={episode} onPlaying={onPlaying} />
        </div>
      )}
    </li>
  );
}
