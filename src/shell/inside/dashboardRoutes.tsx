/*
 * Serves the dashboard under "/conf" and sends the short addresses of summaries on to their place
 * in it. Guests get the dashboard too; the chat subscription is added for people who are signed
 * in. "/conf/call/…" doesn't end up here, since the meeting's route is more specific.
 */
import { Navigate, Route, useLocation, useParams } from 'react-router';
import { Paths } from '@/core/constants';
import { late } from '@/ui/loading/late';
import { SessionKeepAlive } from '@/ui/storage-access';
import { useVisitor } from '../routes/useVisitor';
import { SupportChat } from '../support-chat/SupportChat';
import { DashboardApp } from './firstScreens';
import { useSdkDashboard } from './useSdk';

/**
 * Imported separately, so the chat code is fetched when a signed-in person needs it and doesn't
 * weigh on guests.
 */
const TeamChatSubscription = late(async () => (await import('@/chat/subscriptions')).TeamChatSubscription, {
  failed: null,
});

function Dashboard() {
  const { isLoggedIn } = useVisitor();
  useSdkDashboard();
  return (
    <SessionKeepAlive isGuest={!isLoggedIn}>
      <DashboardApp SupportChat={SupportChat} />
      {isLoggedIn && <TeamChatSubscription />}
    </SessionKeepAlive>
  );
}

/** The address of a meeting's summary in mails and links; it stands among the places of whoever opens it. */
function ToSummary() {
  const { search, state } = useLocation();
  // With the id 42, "/summary/42?a=1" leads to "42?a=1" below the dashboard's summary path.
  // `replace` keeps the short address out of the history; otherwise the back button would land on
  // it and be sent forward again.
  return <Navigate replace to={`${Paths.DASHBOARD_SUMMARY}/${useParams().id}${search}`} state={state} />;
}

export const dashboardRoutes = (
  <>
    <Route path="/conf/*" element={<Dashboard />} />
    <Route path="/summary/:id/*" element={<ToSummary />} />
  </>
);
