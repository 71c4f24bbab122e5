import { type ComponentType, lazy, type ReactNode } from 'react';
import { Navigate, Outlet, Route, Routes, useLocation, useParams } from 'react-router';
import { Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Account } from '@/session/account';
import { LoadingScreen } from '@/ui/loading/LoadingScreen';
import { SignInFirst } from '@/ui/navigation';
import { DashboardMain } from '../home/DashboardMain';
import { PageNotBuiltYet } from './NotBuiltYet';
import { closePlace } from './openPlaces';

const lazily = <K extends string>(load: () => Promise<Record<K, ComponentType>>, name: K) =>
  lazy(async () => ({ default: (await load())[name] }));

const MeetingsPanel = lazily(() => import('../home/MeetingsPanel'), 'MeetingsPanel');
const SchedulePage = lazy(async () => ({ default: (await import('@/scheduling/wizard')).ScheduleRoute }));
const DownloadsPage = lazily(() => import('../downloads/DownloadsPage'), 'DownloadsPage');

/**
 * Screens that other rooms will bring. Whoever builds one puts `lazily(() => import('@/drive'), 'DrivePage')` in the
 * place of its constant.
 */
const ShowManager = PageNotBuiltYet;
const ShowPage = PageNotBuiltYet;
const PodcastAnalytics = PageNotBuiltYet;
const CallSummaryPage = PageNotBuiltYet;
const AddressBook = lazily(() => import('@/addressbook/page'), 'AddressBookPage');
const DrivePage = PageNotBuiltYet;
const TeamChatPage = lazily(() => import('@/chat/team'), 'TeamChatPage');
const WebinarsPanel = lazily(() => import('@/scheduling/lists'), 'WebinarsPanel');
const SettingsPage = lazily(() => import('../settings'), 'SettingsPage');
const RecordingsPage = PageNotBuiltYet;

// Header and menu offer each of them as soon as it is there.
const PLACES: readonly (readonly [path: string, page: unknown])[] = [
  [Paths.SHOWS, ShowManager],
  [Paths.ANALYTICS, PodcastAnalytics],
  [Paths.ADDRESS_BOOK, AddressBook],
  [Paths.DRIVE, DrivePage],
  [Paths.CHAT, TeamChatPage],
  [Paths.WEBINARS, WebinarsPanel],
  [Paths.RECORDINGS, RecordingsPage],
];
for (const [path, page] of PLACES) if (page === PageNotBuiltYet) closePlace(path);

function ConferencesPage() {
  return <DashboardMain tab={useParams().tab} />;
}

function ToHome({ to }: { to: string }): ReactNode {
  const from = useLocation();
  return <Navigate replace to={to} state={{ from }} />;
}

const OwnPages = () => (useStore(Account, Account.isGuest) ? <SignInFirst /> : <Outlet />);

/** What stands below "/conf". Few of these pages have anything for guests. */
export function DashboardRoutes() {
  const hasShows = useStore(Features, () => Features.enabled('FEATURE_FLAG_SHOWS_MANAGER'));
  return (
    <Routes>
      <Route path="loading/*" element={<LoadingScreen />} />
      <Route path="apps/downloads/*" element={<DownloadsPage />} />
      <Route path="summary/:id/*" element={<CallSummaryPage />} />
      <Route element={<OwnPages />}>
        <Route index element={<ToHome to={hasShows ? Paths.SHOWS : '/conf/conferences'} />} />
        <Route path="apps/recordings/*" element={<RecordingsPage />} />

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
        <Route path="analytics/*" element={<PodcastAnalytics />} />
        <Route path="address_book/*" element={<AddressBook />} />
        <Route path="drive/*" element={<DrivePage />} />
        <Route path="chat/*" element={<TeamChatPage />} />
        <Route path="meetings/*" element={<MeetingsPanel />} />
        <Route path="webinars/*" element={<WebinarsPanel />} />
        <Route path="settings/general/*" element={<SettingsPage />} />
        <Route path="*" element={<ToHome to={hasShows ? Paths.SHOWS : Paths.AGENDA} />} />
      </Route>
    </Routes>
  );
}
