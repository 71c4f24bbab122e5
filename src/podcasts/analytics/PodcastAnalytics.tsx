/*
 * Puts the analytics page together: it asks for the account's shows, then offers a tab for each
 * kind of report, with the filters and the report beneath. The chosen tab is the category that
 * title, figure, filter bar and report all follow. The filter bar starts the requests; the figure
 * and the report read the results from the slice store, so nothing is passed between them here.
 */
import { useState } from 'react';
import { Paths } from '@/core/constants';
import { AnalyticsCategory } from '@/core/constants/podcasts';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Account } from '@/session/account';
import { buttonClasses } from '@/ui/button/Button';
import { Empty } from '@/ui/empty/Empty';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { Page, PageHead } from '@/ui/frames/Page';
import { Link } from '@/ui/link/Link';
import { Loading } from '@/ui/loading/Loading';
import { Tab, Tabs } from '@/ui/tabs';
import { Text, useMessage } from '@/ui/text';
import { ShowAPI, ShowStore } from '../data';
import { useAsked } from '../useAsked';
import { AnalyticsFilterBar } from './AnalyticsFilterBar';
import { ReportFigure, ReportView } from './ReportView';
import './analytics.css';

/**
 * Message ids for both the document's title and the heading. The tabs have labels of their own,
 * which differ for two of the three.
 */
const TITLES = {
  [AnalyticsCategory.IMPRESSION]: 'analytics.impressions',
  [AnalyticsCategory.LISTEN]: 'analytics.title.audience',
  [AnalyticsCategory.LIVE_STREAM]: 'analytics.livestream_stats',
} as const;

/** Who listens to the account's podcasts, when, and where. */
export function PodcastAnalytics() {
  const say = useMessage();
  const id = useStore(Account, () => Account.get('id'));
  // Decides whether the tab for impressions exists, and with it which tab comes first.
  const sells = useStore(Features, () => Features.enabled('FEATURE_FLAG_PORMIEL_MONETIZATION'));
  // The answer's content isn't used here: the phase tells only of loading and failure, while the
  // shows themselves are read from ShowStore.
  const { phase, again } = useAsked(id ?? '', () =>
    ShowAPI.index({ filters: { account_id: id, status: 'none' } }),
  );
  // Published shows come before unlisted ones, and the filter bar keeps this order.
  const shows = useStore(ShowStore, () => [
    ...ShowStore.getPublishedShows(),
    ...ShowStore.getUnlistedShows(),
  ]);
  // Undefined until someone picks a tab. Until then the tab follows the feature: impressions where
  // it is on, the audience where it is off. Keeping the default out of the state lets it change if
  // the feature's value does.
  const [chosen, setTab] = useState<AnalyticsCategory>();
  const tab = chosen ?? (sells ? AnalyticsCategory.IMPRESSION : AnalyticsCategory.LISTEN);
  if (phase.is === 'loading') return <Loading />;
  // Failure is looked at before the empty list, so that a failed request isn't taken for an
  // account without shows. The filter bar is keyed by the tab: a change of tab mounts it anew,
  // with the filters of that category and a first request of its own if needed. For live streams
  // it gets only shows that have had a live episode.
  return (
    <Page kind="wide">
      <title>{say(TITLES[tab])}</title>
      {phase.is === 'failed' ? (
        <FetchFailed onRetry={() => void again()} />
      ) : shows.length === 0 ? (
        <>
          <h1 className="unseen">
            <Text id={TITLES[tab]} />
          </h1>
          <Empty
            icon="podcast"
            title={<Text id="analytics.no_show.you_have_0_podcast" />}
            note={<Text id="analytics.no_show.you_can_come_back" />}
          >
            <Link to={Paths.ADD_SHOW} className={buttonClasses({})}>
              <Text id="show_manager.nav.new_show" />
            </Link>
          </Empty>
        </>
      ) : (
        <>
          <Tabs initialTab={tab} onChange={(name) => setTab(name as AnalyticsCategory)}>
            {sells && (
              <Tab name={AnalyticsCategory.IMPRESSION}>
                <Text id="analytics.monetization" />
              </Tab>
            )}
            <Tab name={AnalyticsCategory.LISTEN}>
              <Text id="analytics.audience" />
            </Tab>
            <Tab name={AnalyticsCategory.LIVE_STREAM}>
              <Text id="analytics.livestream_stats" />
            </Tab>
          </Tabs>
          <p className="small quiet analytics__note">
            <Text id="analytics.instruction.learn_more_about" />{' '}
            {/* it speaks of days, which live streams don't need */}
            {tab !== AnalyticsCategory.LIVE_STREAM && (
              <strong>
                <Text id="analytics.instruction.you_can_view" />
              </strong>
            )}
          </p>
          <PageHead title={<Text id={TITLES[tab]} />} figure={<ReportFigure category={tab} />}>
            <AnalyticsFilterBar
              key={tab}
              category={tab}
              shows={
                tab === AnalyticsCategory.LIVE_STREAM
                  ? shows.filter((show) => show.past_live_event_episode_count > 0)
                  : shows
              }
            />
          </PageHead>
          <ReportView category={tab} />
        </>
      )}
    </Page>
  );
}
