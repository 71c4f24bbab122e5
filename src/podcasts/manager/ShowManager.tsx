/*
 * Routes the pages for managing shows and draws their start page, MyShows. That page requests the
 * account's own shows and the followed ones together, but uses the answers only to tell loading,
 * failure and readiness apart; the lists it draws are read from ShowStore and FollowingShowStore.
 * When the upcoming conferences change, it asks again. Published, unlisted and followed shows each
 * get a section of their own, all drawn in the one list style.
 */
import { useState } from 'react';
import { Navigate, Route, Routes } from 'react-router';
import { Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Account } from '@/session/account';
import { Site } from '@/session/site';
import { buttonClasses } from '@/ui/button/Button';
import { Empty } from '@/ui/empty/Empty';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { Page, PageHead } from '@/ui/frames/Page';
import { Link } from '@/ui/link/Link';
import { Loading } from '@/ui/loading/Loading';
import { Text, useMessage } from '@/ui/text';
import { Tooltip } from '@/ui/tooltip/Tooltip';
import { UpcomingConferencesStore } from '@/upcoming';
import { publicPath, showPath } from '../addresses';
import { FollowingShowAPI, FollowingShowStore, ShowAPI, ShowStore } from '../data';
import { useAsked } from '../useAsked';
import { CreateShowPage, EditShowPage } from './editPages';
import { ImportShowForm } from './ImportShowForm';
import { type ListStyle, ListStyleSwitch } from './ListStyleSwitch';
import { Tiles } from './Tiles';
import '../podcasts.css';

/** Everything below "/conf/shows". */
export function ShowManager() {
  // The paths are relative to where this is mounted, and React Router picks the most specific
  // match, so `add` and `import` don't depend on their place in the list. An address that fits
  // nothing leads to Paths.SHOWS; with `replace` it leaves the history, and going back doesn't run
  // into it again.
  return (
    <Routes>
      <Route index element={<MyShows />} />
      <Route path="add" element={<CreateShowPage />} />
      <Route path="import" element={<ImportShowForm />} />
      <Route path=":slug/edit" element={<EditShowPage />} />
      <Route path="*" element={<Navigate to={Paths.SHOWS} replace />} />
    </Routes>
  );
}

/** The shows that the account hosts, and those that it follows. */
function MyShows() {
  const say = useMessage();
  const id = useStore(Account, () => Account.get('id'));
  // Decides about the button in the page's head; the `import` route is declared independently of
  // it.
  const canImport = useStore(Features, () => Features.enabled('FEATURE_FLAG_IMPORT_RSS'));
  // the podcast site's header leads to the analytics, others have no place for them
  const hasPlaces = useStore(Site, Site.isPormiel);
  // Shared by all three sections. ShowForm's pages and the episode lists know nothing of it, and
  // it is back at 'grid' whenever this page is mounted anew.
  const [style, setStyle] = useState<ListStyle>('grid');
  // Tied to the account's id, which is also the filter for its own shows. Neither request needs
  // the other's answer, so they go out at once and the page waits for the slower one.
  const { phase, again } = useAsked(id ?? '', async () => {
    const [own, followed] = await Promise.all([
      ShowAPI.index({ filters: { account_id: id, status: 'none' } }),
      FollowingShowAPI.index(),
    ]);
    // Two answers have to become one outcome. A failure of the own shows is returned first;
    // otherwise the followed shows' answer stands for both, be it good or bad. An error in either
    // one therefore gets through, and if both fail, that of the own shows is reported.
    return own.error === undefined ? followed : own;
  });
  // What comes next may have been planned, moved or called off in another window.
  useStore(UpcomingConferencesStore, null, {
    event: 'UPCOMING_CONFERENCES_UDPATED',
    // The store is given null where a selector would stand, since nothing is read from it here and
    // only its event matters.
    onEvent: () => void again(true),
  });
  // The published shows alone decide whether the style switch appears, whereas the link to the
  // analytics counts the unlisted ones too: with 0 published and 2 unlisted shows, there can be a
  // link but no switch. An empty published section stays and invites to add a show; an empty
  // unlisted one is left out with its heading.
  const shown = useStore(ShowStore, ShowStore.getPublishedShows);
  const unlisted = useStore(ShowStore, ShowStore.getUnlistedShows);
  // These tiles lead to publicPath, where the account's own shows lead to showPath. With none
  // followed, the section keeps its heading and links to browsing instead.
  const followed = useStore(FollowingShowStore, () => FollowingShowStore.all());
  return (
    <Page kind="wide">
      <PageHead title={<Text id="show_manager.title" />}>
        <Link to={Paths.ADD_SHOW} className={buttonClasses({})}>
          <Text id="show_manager.nav.new_show" />
        </Link>
        {canImport && (
          <Tooltip text="show_manager.nav.import_show_tooltip" placement="bottom">
            <Link id="import_btn" to={Paths.IMPORT_SHOW} className={buttonClasses({ look: 'tertiary' })}>
              <Text id="show_manager.nav.import_show" />
            </Link>
          </Tooltip>
        )}
        {!hasPlaces && shown.length + unlisted.length > 0 && (
          <Link to={Paths.ANALYTICS} className={buttonClasses({ look: 'tertiary' })}>
            <Text id="dashboard.navbar.analytics" />
          </Link>
        )}
        {shown.length > 0 && <ListStyleSwitch option={style} onOptionChange={setStyle} />}
      </PageHead>
      {phase.is === 'loading' && <Loading />}
      {phase.is === 'failed' && <FetchFailed onRetry={() => void again()} />}
      {phase.is === 'ready' && (
        <>
          <section aria-label={say('public_shows.heading')}>
            {shown.length > 0 ? (
              <Tiles style={style} shows={shown} pathOf={showPath} />
            ) : (
              <Empty
                icon="podcast"
                title={
                  <Text
                    id="public_shows.no_shows"
                    values={{
                      type: <Text id="public_shows.public" />,
                      link: (
                        <Link to={Paths.ADD_SHOW}>
                          <Text id="following_shows.here" />
                        </Link>
                      ),
                    }}
                  />
                }
              />
            )}
          </section>
          {unlisted.length > 0 && (
            <section>
              <h2 className="title">
                <Text id="unlisted_shows.heading" />
              </h2>
              <Tiles isSmall style={style} shows={unlisted} pathOf={showPath} note="unlisted" />
            </section>
          )}
          <section>
            <h2 className="title">
              <Text id="following_shows.heading" />
            </h2>
            {followed.length > 0 ? (
              <Tiles isSmall style={style} shows={followed} pathOf={publicPath} note="following" />
            ) : (
              <p className="quiet">
                <Text
                  id="following_shows.none_follwed"
                  values={{
                    link: (
                      <Link to={Paths.BROWSE}>
                        <Text id="following_shows.browse" />
                      </Link>
                    ),
                  }}
                />
              </p>
            )}
          </section>
        </>
      )}
    </Page>
  );
}
