/*
 * Turns the part of the address below "/conf" into a page. The loading, downloads and summary
 * routes stand outside the OwnPages gate and open for guests too; the others are its children and
 * appear through its Outlet once somebody is signed in. Two feature flags decide which routes
 * exist or what they show, and unknown addresses end at a home page that depends on the shows
 * flag. DashboardMain is imported directly, while the other large pages come by dynamic import
 * when they are needed.
 */
import type { ReactNode } from 'react';
import { Navigate, Outlet, Route, Routes, useLocation, useParams } from 'react-router';
import { Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Account } from '@/session/account';
import { NotOffered } from '@/ui/error/NotOffered';
import { Page } from '@/ui/frames/Page';
import { LoadingScreen } from '@/ui/loading/LoadingScreen';
import { late } from '@/ui/loading/late';
import { lazyScreen } from '@/ui/loading/lazyScreen';
import { SignInFirst } from '@/ui/navigation';
import { DashboardMain } from '../home/DashboardMain';

const MeetingsPanel = lazyScreen(() => import('../home/MeetingsPanel'), 'MeetingsPanel');
const SchedulePage = lazyScreen(() => import('@/scheduling/wizard'), 'ScheduleRoute');
const DownloadsPage = lazyScreen(() => import('../downloads/DownloadsPage'), 'DownloadsPage');
const ShowManager = lazyScreen(() => import('@/podcasts'), 'ShowManager');
const ShowPage = lazyScreen(() => import('@/podcasts'), 'ShowPage');
const PodcastAnalytics = lazyScreen(() => import('@/podcasts/analytics'), 'PodcastAnalytics');
const ShowUpdatesSubscriber = late(async () => (await import('@/podcasts/data')).ShowUpdatesSubscriber, {
  failed: null,
});
const CallSummaryPage = lazyScreen(() => import('@/summary'), 'CallSummaryPage');
const AddressBook = lazyScreen(() => import('@/addressbook/page'), 'AddressBookPage');
const DrivePage = lazyScreen(() => import('@/drive/page'), 'DrivePage');
const TeamChatPage = lazyScreen(() => import('@/chat/team'), 'TeamChatPage');
const WebinarsPanel = lazyScreen(() => import('@/scheduling/lists'), 'WebinarsPanel');
const SettingsPage = lazyScreen(() => import('../settings'), 'SettingsPage');

function ConferencesPage() {
  return <DashboardMain tab={useParams().tab} />;
}

/**
 * Replacing the history entry keeps the Back button from landing on an address that would redirect
 * again. The location people came from, with its query, travels along as state.from.
 */
function ToHome({ to }: { to: string }): ReactNode {
  const from = useLocation();
  return <Navigate replace to={to} state={{ from }} />;
}

/**
 * A route without a path, so it adds nothing to the address. It reads the guest state through the
 * store, so its children give way to the sign-in screen, or come back, when that state changes.
 */
const OwnPages = () => (useStore(Account, Account.isGuest) ? <SignInFirst /> : <Outlet />);

const notOffered = (
  <Page kind="narrow">
    <NotOffered />
  </Page>
);

/** What stands below "/conf". Few of these pages have anything for guests. */
export function DashboardRoutes() {
  // With shows, the conference list has no route: "/conf/conferences" then falls through to "*"
  // and leads to Paths.SHOWS. The schedule routes below "conferences/" stand in both cases.
  const hasShows = useStore(Features, () => Features.enabled('FEATURE_FLAG_SHOWS_MANAGER'));
  const hasChat = useStore(Features, () => Features.enabled('FEATURE_FLAG_ENTERPRISE_CHAT'));
  // Guests yield undefined here. The subscriber is drawn outside the OwnPages gate, so this check
  // is what keeps it from being mounted for them.
  const token = useStore(Account, () => (Account.isGuest() ? undefined : Account.get('token')));
  return (
    <>
      {hasShows && token && <ShowUpdatesSubscriber token={token} />}
      <Routes>
        <Route path="loading/*" element={<LoadingScreen />} />
        <Route path="apps/downloads/*" element={<DownloadsPage />} />
        <Route path="summary/:id/*" element={<CallSummaryPage />} />
        <Route element={<OwnPages />}>
          <Route index element={<ToHome to={hasShows ? Paths.SHOWS : '/conf/conferences'} />} />
          <Route path="apps/recordings/*" element={<Navigate replace to={`${Paths.DRIVE}/recordings`} />} />

          <Route path="conferences/schedule/*" element={<SchedulePage />} />
          <Route path="webinars/schedule/*" element={<SchedulePage isWebinar />} />
          <Route path="studio/schedule/*" element={<SchedulePage isPormielStudio />} />
          <Route path="show/:showName/livestream/schedule/*" element={<SchedulePage />} />

          {hasShows ? (
            <>
              <Route path="shows/*" element={<ShowManager />} />
              <Route path="show/:slug/*" element={<ShowPage />} />
            </>
          ) : (
            <>
              <Route path="conferences/*" element={<ConferencesPage />} />
              <Route path="conferences/create/:tab" element={<ConferencesPage />} />
            </>
          )}
          <Route path="studio/*" element={<DashboardMain isPormielStudio />} />
          <Route path="analytics/*" element={hasShows ? <PodcastAnalytics /> : notOffered} />
          <Route path="address_book/*" element={<AddressBook />} />
          <Route path="drive/*" element={<DrivePage />} />
          <Route path="chat/*" element={hasChat ? <TeamChatPage /> : notOffered} />
          <Route path="meetings/*" element={<MeetingsPanel />} />
          <Route path="webinars/*" element={<WebinarsPanel />} />
          <Route path="settings/general/*" element={<SettingsPage />} />
          <Route path="*" element={<ToHome to={hasShows ? Paths.SHOWS : Paths.AGENDA} />} />
        </Route>
      </Routes>
    </>
  );
}
