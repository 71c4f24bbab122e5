/*
 * Loads one show by the slug in the address and routes to its detail, episode and publish pages.
 * `ShowPage` settles loading, missing and failed answers first, so the pages below can count on
 * having a show. `ShowRoutes` keeps a live subscription to the show's episodes, and `ShowDetail`
 * draws its counts from those episodes together with the show.
 */
import { useEffect, useState } from 'react';
import { Route, Routes, useParams, useSearchParams } from 'react-router';
import { useStore } from '@/core/dispatcher';
import { useShallowEqualSelector } from '@/core/slices';
import { SchedulingDetailsStore } from '@/scheduling/details';
import { Account } from '@/session/account';
import { Badge } from '@/ui/badge/Badge';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { NoScreen } from '@/ui/error/NoScreen';
import { Page } from '@/ui/frames/Page';
import { Loading } from '@/ui/loading/Loading';
import { lazyScreen } from '@/ui/loading/lazyScreen';
import { Tab, Tabs } from '@/ui/tabs';
import { Text } from '@/ui/text';
import { UpcomingConferencesStore } from '@/upcoming';
import { countAnew, countsOf, type Show, ShowEpisodesChannel, showEpisodes } from '../data';
import { PodcastEpisodes } from '../episodes/PodcastEpisodes';
import { ShowLiveEvents } from '../episodes/ShowLiveEvents';
import { ShowPublishPage } from '../publish/ShowPublishPage';
import { isMissing } from '../useAsked';
import { useOwnShow } from '../useOwnShow';
import { ImportOutcome } from './ImportOutcome';
import { ShowHeader, ShowLinks } from './ShowHeader';
import '../podcasts.css';

const CreateEpisodePage = lazyScreen(() => import('../episodes/episodePages'), 'CreateEpisodePage');
const EditEpisodePage = lazyScreen(() => import('../episodes/episodePages'), 'EditEpisodePage');

/** Everything below "/conf/show/:slug": one show as its host sees it. */
export function ShowPage() {
  const { slug = '' } = useParams();
  const { phase, again, show } = useOwnShow(slug);
  // The order matters: loading first, then not found, then failure. A show that is at hand is
  // still drawn when the phase is failed, unless it counts as missing.
  if (phase.is === 'loading') return <Loading />;
  if (isMissing(phase) || (!show && phase.is === 'ready'))
    return <NoScreen heading="show_error_page.not_found.heading" />;
  if (!show)
    return (
      <Page kind="wide">
        <FetchFailed onRetry={() => void again()} />
      </Page>
    );
  // The key mounts everything below anew for another show, so state such as the chosen tab doesn't
  // carry over.
  return <ShowRoutes key={show.id} show={show} />;
}

function ShowRoutes({ show }: { show: Show }) {
  const account_token = useStore(Account, () => Account.get('token'));
  const { id } = show;
  // Sits above the routes, so moving between the pages of one show keeps the subscription. A new
  // token or show ends the old one before the next begins.
  useEffect(() => {
    if (!account_token) return undefined;
    ShowEpisodesChannel.subscribe({ account_token, show_id: id });
    return () => {
      ShowEpisodesChannel.unsubscribe();
      // Otherwise the next show would start with the episodes of this one.
      showEpisodes.clear();
    };
  }, [account_token, id]);
  return (
    <Routes>
      <Route index element={<ShowDetail show={show} />} />
      <Route path="episode/new" element={<CreateEpisodePage show={show} />} />
      <Route path="episode/:episodeId/edit" element={<EditEpisodePage show={show} />} />
      <Route path="publish" element={<ShowPublishPage show={show} />} />
    </Routes>
  );
}

function ShowDetail({ show }: { show: Show }) {
  // after a live stream was planned
  const [query] = useSearchParams();
  // The query sets the first tab and is not read again for it; anything but "live_event" gives the
  // podcasts.
  const [tab, setTab] = useState(query.get('tab') === 'live_event' ? 'live_event' : 'podcast');
  const counts = countsOf(show, useShallowEqualSelector(showEpisodes.select));
  useStore(SchedulingDetailsStore, null, {
    event: 'CONFERENCE_CALL_SCHEDULED',
    // Brings the planned stream into view even if the host was on the other tab.
    onEvent: () => setTab('live_event'),
  });
  // Planned or called off in another window, too.
  useStore(UpcomingConferencesStore, null, {
    event: 'UPCOMING_CONFERENCES_UDPATED',
    onEvent: () => void countAnew(show.slug),
  });
  // This return has to stay below the hooks, as React needs them called in the same order on every
  // render, also when an import ends.
  if (show.rss_import_status === 'validated')
    return (
      <Page kind="wide">
        <ShowHeader show={show} nextLiveEvent={null} />
      </Page>
    );
  // `news` is a string so that it compares by value: an array built here would be a different one
  // on every render, even with the same content.
  return (
    <Page kind="wide">
      <ShowHeader show={show} nextLiveEvent={counts.nextLiveEvent} />
      <ImportOutcome show={show} />
      <Tabs initialTab={tab} onChange={setTab} end={<ShowLinks show={show} />}>
        <Tab name="podcast">
          <Text id="show_manager.header.episodes" values={{ count: counts.podcasts }} />
        </Tab>
        <Tab name="live_event">
          {counts.nextLiveEvent?.active && <Badge kind="live">{null}</Badge>}
          <Text id="show_manager.header.live_events" values={{ count: counts.liveEvents }} />
        </Tab>
      </Tabs>
      {tab === 'podcast' ? (
        <PodcastEpisodes show={show} count={counts.podcasts} />
      ) : (
        <ShowLiveEvents
          show={show}
          // one that begins or ends leaves their number as it is
          news={JSON.stringify([counts.liveEvents, show.past_live_event_episode_count, counts.nextLiveEvent])}
        />
      )}
    </Page>
  );
}
