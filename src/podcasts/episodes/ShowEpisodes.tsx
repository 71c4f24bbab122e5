import { type ReactNode, useState } from 'react';
import type { EpisodeType } from '@/core/constants/podcasts';
import { getTime } from '@/core/formats';
import { RequestHelper, settle } from '@/core/requests';
import { ScheduleLink } from '@/scheduling/schedule-link';
import { buttonClasses } from '@/ui/button/Button';
import { IconButton } from '@/ui/button/IconButton';
import { classes } from '@/ui/classes';
import { Empty } from '@/ui/empty/Empty';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { Link } from '@/ui/link/Link';
import { Loading } from '@/ui/loading/Loading';
import { ConfirmModal, ModalActions } from '@/ui/modal';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { schedulePath, showPath, studioPath } from '../addresses';
import { type Episode, PastEpisodeAPI, type Show } from '../data';
import { type ListStyle, ListStyleSwitch } from '../manager/ListStyleSwitch';
import { useAsked } from '../useAsked';

interface ListProps {
  show: Show;
  type: EpisodeType;
  upcoming?: boolean;
  /** Asks again when it becomes another one. */
  count?: number;
  style?: ListStyle;
  heading?: ReactNode;
  empty?: ReactNode;
  actions?: (episode: Episode, changed: () => void) => ReactNode;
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
  actions,
}: ListProps) {
  const { phase, again } = useAsked(`${show.id} ${type} ${upcoming} ${count}`, () =>
    settle(() =>
      RequestHelper.getJSON<readonly Episode[]>('/episodes', {
        show_id: show.id,
        episode_type: type,
        ...(upcoming && { upcoming }),
      }),
    ),
  );
  if (phase.is === 'loading') return <Loading />;
  if (phase.is === 'failed') return <FetchFailed onRetry={() => void again()} />;
  if (phase.data.length === 0 && !empty) return null;
  return (
    <section>
      {heading && <h2 className="title">{heading}</h2>}
      {phase.data.length === 0 && empty}
      <div className={classes(style === 'grid' && 'episodes--grid')}>
        {phase.data.map((episode) => (
          <EpisodeEntry key={episode.id} episode={episode}>
            {actions?.(episode, () => void again(true))}
          </EpisodeEntry>
        ))}
      </div>
    </section>
  );
}

export function EpisodeEntry({ episode, children }: { episode: Episode; children?: ReactNode }) {
  const { subject, agenda, start_time, sound_url, active } = episode;
  return (
    <article className="episode">
      <div>
        <h3 className="strong">{subject}</h3>
        <p className={classes('small', active ? 'show-tile__live' : 'quiet')}>
          {active && '● '}
          {getTime(start_time, 'MMM D YYYY h:mm A')}
        </p>
        {agenda && <p>{agenda}</p>}
      </div>
      {children && <div className="line">{children}</div>}
      {sound_url && (
        // biome-ignore lint/a11y/useMediaCaption: nobody has written down what is said
        <audio controls preload="none" src={RequestHelper.prefixApiUrl(sound_url)} aria-label={subject} />
      )}
    </article>
  );
}

function DeleteButton({ episode, onDeleted }: { episode: Episode; onDeleted: () => void }) {
  const say = useMessage();
  const kind = episode.episode_type === 'podcast' ? 'delete_episode' : 'delete_stream';
  const remove = async () => {
    ModalActions.hide();
    const { error } = await PastEpisodeAPI.destroy(episode.id);
    if (error !== undefined) Toasts.error(<Text id={`${kind}.confirm_delete.error`} />);
    else {
      Toasts.success(<Text id={`${kind}.confirm_delete.successful`} />);
      onDeleted();
    }
  };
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
  return <IconButton icon="trash" label={say('more_button.delete')} onClick={ask} />;
}

/** What the host has published, or will. */
export function PodcastEpisodes({ show, count }: { show: Show; count: number }) {
  const say = useMessage();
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
      actions={(episode, changed) => (
        <>
          <Link
            to={showPath(slug, `/episode/${episode.id}/edit`)}
            className={buttonClasses({ look: 'tertiary', size: 'small' })}
            aria-label={`${say('episode.edit')}: ${episode.subject}`}
          >
            <Text id="episode.edit" />
          </Link>
          <DeleteButton episode={episode} onDeleted={changed} />
        </>
      )}
    />
  );
}

/** The live streams to come, and those behind. */
export function ShowLiveEvents({ show, count }: { show: Show; count: number }) {
  const [style, setStyle] = useState<ListStyle>('list');
  return (
    <div className="stack stack--wide">
      <ListStyleSwitch option={style} onOptionChange={setStyle} />
      <EpisodeList
        upcoming
        show={show}
        type="live_event"
        count={count}
        style={style}
        heading={<Text id="show_page.live_event.upcoming_live_streams" />}
        empty={
          <ScheduleLink
            pathname={schedulePath(show.name)}
            options={{ publishAsPodcast: show.publish_as_podcast, showSlug: show.slug }}
            className={buttonClasses({ look: 'tertiary' })}
          >
            <Text id="new_episode_button.new_live_stream" />
          </ScheduleLink>
        }
        actions={({ id }) => (
          <Link to={studioPath(id)} className={buttonClasses({ look: 'tertiary', size: 'small' })}>
            <Text id="content_item.join_studio" />
          </Link>
        )}
      />
      <EpisodeList
        show={show}
        type="live_event"
        count={count}
        style={style}
        heading={<Text id="show_page.live_event.past_live_streams" />}
        actions={(episode, changed) => (
          <>
            <Link
              to={showPath(show.slug, `/episode/new?live_event_id=${episode.id}`)}
              className={buttonClasses({ look: 'tertiary', size: 'small' })}
            >
              <Text id="episode.publish" />
            </Link>
            <DeleteButton episode={episode} onDeleted={changed} />
          </>
        )}
      />
    </div>
  );
}
