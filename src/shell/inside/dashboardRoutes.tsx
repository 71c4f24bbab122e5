import { Suspense } from 'react';
import { Route } from 'react-router';
import { lazyScreen } from '@/ui/loading/lazyScreen';
import { SessionKeepAlive } from '@/ui/storage-access';
import { useVisitor } from '../routes/useVisitor';
import { useSdkDashboard } from './useSdk';

const DashboardApp = lazyScreen(() => import('@/dashboard'), 'DashboardApp');
const CallSummaryDashboard = lazyScreen(() => import('@/dashboard'), 'CallSummaryDashboard');
const TeamChatSubscription = lazyScreen(() => import('@/chat/subscriptions'), 'TeamChatSubscription');
const SupportChat = lazyScreen(() => import('../support-chat/SupportChatWidget'), 'SupportChatWidget');

function Dashboard() {
  const { isLoggedIn } = useVisitor();
  useSdkDashboard();
  return (
    <SessionKeepAlive isGuest={!isLoggedIn}>
      <DashboardApp SupportChat={SupportChat} />
      <Suspense>{isLoggedIn && <TeamChatSubscription />}</Suspense>
    </SessionKeepAlive>
  );
}

export const dashboardRoutes = (
  <>
    <Route path="/conf/*" element={<Dashboard />} />
    <Route path="/summary/:id/*" element={<CallSummaryDashboard />} />
  </>
);
