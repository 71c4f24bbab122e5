/*
 * Fetches the episodes of a show by kind and draws them as entries that open a player. The podcast
 * page and the live stream page are both built on the same list, and hand it functions that give
 * an entry its address, its actions and its host's tools. Deleting runs from a button through a
 * confirmation to the service, and only success calls back into the list, which then asks again. A
 * changed `count` from above has it ask again too.
 */
import { type ReactNode, useState } from 'react';
import { Paths } from '@/core/constants';
import type { EpisodeType } from '@/core/constants/podcasts';
import { getTime } from '@/core/formats';
import { type Outcome, RequestHelper, settle } from '@/core/requests';
import type { MessageId } from '@/locales';
import { ScheduleLink } from '@/scheduling/schedule-link';
import { UpcomingConferenceActions } from '@/scheduling/upcoming';
import { Badge } from '@/ui/badge/Badge';
import { buttonClasses } from '@/ui/button/Button';
import { IconButton } from '@/ui/button/IconButton';
import { classes } from '@/ui/classes';
import { Empty } from '@/ui/empty/Empty';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { Icon } from '@/ui/icon/Icon';
import { Link } from '@/ui/link/Link';
import { Loading } from '@/ui/loading/Loading';
import { ConfirmModal, ModalActions } from '@/ui/modal';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { episodePath, schedulePath, showPath, studioPath, summaryPath } from '../addresses';
import { type Episode, PastEpisodeAPI, type Show, ShowAPI, showEpisodes } from '../data';
import { type ListStyle, ListStyleSwitch } from '../manager/ListStyleSwitch';
import { ShareButton } from '../show/ShareButton';
import { useAsked } from '../useAsked';
import { EpisodePlayer } from './EpisodePlayer';
import './episodes.css';

interface ListProps {
  show: Show;
  type: EpisodeType;
  /**
   * Sent to the service only when true: spreading `false` adds nothing, so the parameter is absent
   * for other lists rather than "false".
   */
  upcoming?: boolean;
  /** Asks again when it becomes another one. */
  count?: number;
  style?: ListStyle;
  heading?: ReactNode;
  empty?: ReactNode;
  /** Where its name leads. */
  pathOf?: (episode: Episode) => string;
  /**
   * Called for each episode while the list is drawn; what it gives stands before the result of
   * `edit`.
   */
  actions?: (episode: Episode) => ReactNode;
  /** What its host can do with it. `changed`: the list is another one now. */
  edit?: (episode: Episode, changed: () => void) => ReactNode;
}

/** Episodes of one kind. Without `empty` a list that has none isn't there. */
export function EpisodeList({
  show,
  type,
  upcoming = false,
  count = 0,
  style = 'list',
  heading,
  empty,
  pathOf,
  actions,
  edit,
}: ListProps) {
  // The key holds everything that the answer depends on, and `count` besides, which isn't sent.
  // Show 7 with three live streams gives "7 live_event true 3" for those to come and "7 live_event
  // false 3" for the others, so the two lists of one page don't share a key.
  const { phase, again } = useAsked(`${show.id} ${type} ${upcoming} ${count}`, () =>
    settle(() =>
      RequestHelper.getJSON<readonly Episode[]>('/episodes', {
        show_id: show.id,
        episode_type: type,
        ...(upcoming && { upcoming }),
      }),
    ),
  );
  // Both early returns have to come before `phase.data` is read: only the remaining phase carries
  // episodes.
  if (phase.is === 'loading') return <Loading />;
  if (phase.is === 'failed') return <FetchFailed onRetry={() => void again()} />;
  // The heading goes as well, so past live streams leave no lone title behind when there are none.
  if (phase.data.length === 0 && !empty) return null;
  return (
    <section className="episode-list">
      {heading && <h2 className="title">{heading}</h2>}
      {phase.data.length === 0 && empty}
      <ul className={classes('episodes', style === 'grid' && 'episodes--grid')}>
        {phase.data.map((episode) => (
          <EpisodeEntry
            key={episode.id}
            episode={episode}
            to={pathOf?.(episode)}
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
/**
 * 300 days in milliseconds. The distance is taken without its sign, so it counts for both
 * directions: an episode 299 days ago or ahead shows day and month, one 301 days away shows its
 * year too.
 */
const LATELY_MS = 300 * 24 * 3600_000;
/** The year only where people wouldn't know it. */
const dayOf = (time: string) =>
  getTime(time, { ...DAY, year: Math.abs(Date.parse(time) - Date.now()) > LATELY_MS });
/**
 * Turns the day's options round: the date goes, the time comes. Only live streams that aren't
 * active show it.
 */
const clockOf = (time: string) => getTime(time, { ...DAY, date: false, year: false, time: true });

type EntryProps = {
  episode: Episode;
  /**
   * Without an address the name is plain text instead of a link.
   */
  to?: string | undefined;
  /** What its host can do with it. */
  edit?: ReactNode;
  children?: ReactNode;
};

/** One line of a list: when, what, and its sound, which plays below it. */
function EpisodeEntry({ episode, to, edit, children }: EntryProps) {
  // The default stands in for a missing `sounds`, so that the sum and the length checks below work
  // for an episode without a recording; it then has no play button.
  const { subject, agenda, start_time, sounds = [], active, episode_type } = episode;
  // Each entry keeps its own, so opening one doesn't close another. The player exists only while
  // this is true: it starts by itself on opening, and closing unmounts it, which reports the
  // seconds heard so far and loses the place. Opening again begins with the first part.
  const [isOpen, setOpen] = useState(false);
  // Adds up all parts, and a part of unknown length counts as 0. Parts of 50 and 40 seconds make
  // 90, shown as 2 minutes; 20 seconds would round to 0 and are raised to 1. A sum of 0 means that
  // no length is known, and the button offers to play instead of naming minutes.
  const seconds = sounds.reduce((sum, sound) => sum + (sound.seconds ?? 0), 0);
  return (
    <li className="episode">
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
        {sounds.length > 0 && (
          <button type="button" className="link line" aria-expanded={isOpen} onClick={() => setOpen(!isOpen)}>
            <Icon name={isOpen ? 'chevron-up' : 'play'} size="small" />
            <span className="unseen">{subject}: </span>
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
          <EpisodePlayer autoPlay episode={episode} />
        </div>
      )}
    </li>
  );
}

type DeleteProps = {
  episode: Episode;
  /**
   * Called after success only; a failed deletion leaves the list as it is.
   */
  onDeleted: () => void;
  /** How it is done, where the episode is still to come. */
  act?: (id: number) => Promise<Outcome>;
};

/**
 * Past episodes take the default. Whatever is passed as `act` must resolve to an outcome, since
 * failure is read from its `error`.
 */
function DeleteButton({ episode, onDeleted, act = (id) => PastEpisodeAPI.destroy(id) }: DeleteProps) {
  const say = useMessage();
  // The first half of the text ids below: a live stream asks with
  // "delete_stream.confirm_delete.title". Both families need the same endings.
  const kind = episode.episode_type === 'podcast' ? 'delete_episode' : 'delete_stream';
  const remove = async () => {
    // The dialog closes before the service answers, so the result is told by a toast.
    ModalActions.hide();
    const { error } = await act(episode.id);
    if (error !== undefined) Toasts.error(<Text id={`${kind}.confirm_delete.error`} />);
    else {
      Toasts.success(<Text id={`${kind}.confirm_delete.successful`} />);
      onDeleted();
    }
  };
  // Only opens the question; nothing is deleted before `onConfirm`.
  const ask = () =>
    ModalActions.show(
      <ConfirmModal
        role="alertdialog"
        title={<Text id={`${kind}.confirm_delete.title`} />}
        cancel={<Text id="buttons.cancel" />}
        onCancel={ModalActions.hide}
        confirm={<Text id="more_button.delete" />}
        confirmType="error"
        onConfirm={() => void remove()}
      >
        <Text id={`${kind}.confirm_delete.description`} />
      </ConfirmModal>,
    );
  return <IconButton icon="trash" label={`${say('more_button.delete')}: ${episode.subject}`} onClick={ask} />;
}

/** What the host has published, or will. */
export function PodcastEpisodes({ show, count }: { show: Show; count: number }) {
  // Deleting here uses the button's default way. A name leads to the summary where there is one,
  // otherwise to the episode itself.
  const { slug } = show;
  return (
    <EpisodeList
      show={show}
      type="podcast"
      count={count}
      empty={
        <Empty
          icon="podcast"
          title={
            <Text
              id="errors.no_scheduled_podcasts"
              values={{
                createAnEpisode: (
                  <Link to={showPath(slug, '/episode/new')}>
                    <Text id="errors.create_an_episode" />
                  </Link>
                ),
              }}
            />
          }
        />
      }
      pathOf={({ id, summary_id }) => (summary_id ? summaryPath(summary_id) : episodePath(id))}
      edit={(episode, changed) => (
        <>
          <EditLink episode={episode} to={showPath(slug, `/episode/${episode.id}/edit`)} />
          <DeleteButton episode={episode} onDeleted={changed} />
        </>
      )}
    />
  );
}

/**
 * The link shows nothing but an icon, so its label carries the subject too: otherwise all edit
 * links in the list would be read out alike.
 */
function EditLink({ episode, to }: { episode: Episode; to: string }) {
  const say = useMessage();
  return (
    <Link
      to={to}
      className={classes(buttonClasses({ look: 'clear' }), 'button--icon')}
      aria-label={`${say('episode.edit')}: ${episode.subject}`}
    >
      <Icon name="edit" size="small" />
    </Link>
  );
}

/** The live streams to come, and those behind. */
export function ShowLiveEvents({ show, count }: { show: Show; count: number }) {
  const say = useMessage();
  // One switch sets the style of both lists.
  const [style, setStyle] = useState<ListStyle>('list');
  // Stands in for the default `act` of the delete button, which waits for all of it: the success
  // toast and the new look at the list come after the show has been fetched again and
  // `showEpisodes` cleared. If cancelling fails, both steps are skipped.
  const cancel = async (id: number) => {
    const answer = await UpcomingConferenceActions.cancelConference(id);
    if (answer.error === undefined) {
      // nobody tells of it: the record counts anew
      await ShowAPI.show(show.slug, { my_show: true });
      showEpisodes.clear();
    }
    // Handed on as it came, because the button picks its toast by `error`.
    return answer;
  };
  // An active stream can be joined and shared, but the buttons to edit and cancel are left out. A
  // past one links to its public page once it has a `published_id`; until then it links to the
  // form for a new episode, with its own id as `live_event_id`.
  return (
    <>
      <div className="shows__head">
        <h2 className="title">
          <Text id="show_page.live_event.upcoming_live_streams" />
        </h2>
        <ListStyleSwitch option={style} onOptionChange={setStyle} />
      </div>
      <EpisodeList
        upcoming
        show={show}
        type="live_event"
        count={count}
        style={style}
        pathOf={({ id }) => summaryPath(id)}
        empty={
          <p className="quiet">
            <Text
              id="errors.no_scheduled_live_stream"
              values={{
                schedule: <LiveStreamLink show={show} words="errors.schedule_live_stream" />,
                streamLiveNow: <LiveStreamLink show={show} words="errors.stream_live_now" />,
              }}
            />
          </p>
        }
        actions={({ id, active }) => (
          <Link
            to={studioPath(id)}
            className={buttonClasses({ look: active ? 'accent' : 'tertiary', size: 'small' })}
          >
            <Text id={active ? 'show_page.header.join' : 'content_item.join_studio'} />
          </Link>
        )}
        edit={(episode, changed) => (
          <>
            <ShareButton urlPath={episodePath(episode.id)} title={show.name} />
            {!episode.active && (
              <>
                <IconButton
                  icon="edit"
                  label={`${say('episode.edit')}: ${episode.subject}`}
                  onClick={() =>
                    RequestHelper.goToSchedule(schedulePath(show.name), {
                      id: episode.id,
                      showSlug: show.slug,
                    })
                  }
                />
                <DeleteButton episode={episode} onDeleted={changed} act={cancel} />
              </>
            )}
          </>
        )}
      />
      <EpisodeList
        show={show}
        type="live_event"
        count={count}
        style={style}
        pathOf={({ id }) => summaryPath(id)}
        heading={<Text id="show_page.live_event.past_live_streams" />}
        actions={(episode) =>
          episode.published_id ? (
            <Link to={`${Paths.PUBLIC_EPISODE}/${episode.published_id}`}>
              <Text id="episode.go_to" />
            </Link>
          ) : (
            <Link to={showPath(show.slug, `/episode/new?live_event_id=${episode.id}`)}>
              <Text id="episode.publish" />
            </Link>
          )
        }
        edit={(episode, changed) => <DeleteButton episode={episode} onDeleted={changed} />}
      />
    </>
  );
}

/**
 * Both links in the sentence for an empty list lead to the same place with the same options; only
 * their words differ.
 */
const LiveStreamLink = ({ show, words }: { show: Show; words: MessageId }) => (
  <ScheduleLink
    pathname={schedulePath(show.name)}
    options={{ publishAsPodcast: show.publish_as_podcast, showSlug: show.slug }}
  >
    <Text id={words} />
  </ScheduleLink>
);
