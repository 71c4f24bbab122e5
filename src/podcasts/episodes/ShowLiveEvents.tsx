/*
 * Renders a show's live streams as two lists, the upcoming ones above and the past ones below,
 * both drawn by EpisodeList from the same show, the same `news` and the same list style. What
 * differs is handed over as functions: where a stream's button leads, and what can be edited.
 * Calling off an upcoming stream goes through `cancel`, while the past list leaves
 * DeleteEpisodeButton to its own way of deleting. If no stream is to come, the upper list offers
 * two links into scheduling instead.
 */
import { useState } from 'react';
import { Paths } from '@/core/constants';
import { RequestHelper } from '@/core/requests';
import type { MessageId } from '@/locales';
import { ScheduleLink } from '@/scheduling/schedule-link';
import { buttonClasses } from '@/ui/button/Button';
import { IconButton } from '@/ui/button/IconButton';
import { Link } from '@/ui/link/Link';
import { Text, useMessage } from '@/ui/text';
import { UpcomingConferenceActions } from '@/upcoming';
import { episodePath, schedulePath, showPath, studioPath, summaryPath } from '../addresses';
import { countAnew, type Show } from '../data';
import { type ListStyle, ListStyleSwitch } from '../manager/ListStyleSwitch';
import { ShareButton } from '../show/ShareButton';
import { DeleteEpisodeButton } from './DeleteEpisodeButton';
import { EpisodeList } from './EpisodeList';

/** The live streams to come, and those behind. `news`: what is known of them by now. */
export function ShowLiveEvents({ show, news }: { show: Show; news: string }) {
  const say = useMessage();
  // Held above both lists, so that the one switch in the upper heading changes them together.
  const [style, setStyle] = useState<ListStyle>('list');
  // Goes to DeleteEpisodeButton as `act`. The counts are renewed only if the answer has no error,
  // and that is waited for before the answer is returned, so the button hears of a success after
  // countAnew is through. A refusal goes back at once.
  const cancel = async (id: number) => {
    const answer = await UpcomingConferenceActions.cancelConference(id);
    if (answer.error === undefined) await countAnew(show.slug);
    return answer;
  };
  // `upcoming` alone tells the first list from the second. There, sharing is offered throughout,
  // but editing and calling off only until the stream has begun. In the second, a stream with a
  // published_id links to its public page; one without links to the form for a new episode, so
  // stream 12 gives `/episode/new?live_event_id=12`, the parameter that CreateEpisodePage reads.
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
        news={news}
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
            {!episode.has_begun && (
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
                <DeleteEpisodeButton episode={episode} onDeleted={changed} act={cancel} />
              </>
            )}
          </>
        )}
      />
      <EpisodeList
        show={show}
        type="live_event"
        news={news}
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
        edit={(episode, changed) => <DeleteEpisodeButton episode={episode} onDeleted={changed} />}
      />
    </>
  );
}

/**
 * Both links of the empty list lead to the same path with the same options and differ only in
 * their words. The options take the show's slug and its publish_as_podcast setting along to
 * scheduling.
 */
const LiveStreamLink = ({ show, words }: { show: Show; words: MessageId }) => (
  <ScheduleLink
    pathname={schedulePath(show.name)}
    options={{ publishAsPodcast: show.publish_as_podcast, showSlug: show.slug }}
  >
    <Text id={words} />
  </ScheduleLink>
);
