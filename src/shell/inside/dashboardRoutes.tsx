import { Route } from 'react-router';
import { late } from '@/ui/loading/late';
import { lazyScreen } from '@/ui/loading/lazyScreen';
import { SessionKeepAlive } from '@/ui/storage-access';
import { useVisitor } from '../routes/useVisitor';
import { SupportChat } from '../support-chat/SupportChat';
import { useSdkDashboard } from './useSdk';

const DashboardApp = lazyScreen(() => import('@/dashboard'), 'DashboardApp');
const CallSummaryDashboard = lazyScreen(() => import('@/dashboard'), 'CallSummaryDashboard');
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

export const dashboardRoutes = (
  <>
    <Route path="/conf/*" element={<Dashboard />} />
    <Route path="/summary/:id/*" element={<CallSummaryDashboard />} />
  </>
);
