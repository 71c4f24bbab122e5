/*
 * Serves the dashboard and the call summaries; only the dashboard is wrapped in
 * `SessionKeepAlive`, which is told whether a guest is there.
 */
import { Suspense } from 'react';
import { Route } from 'react-router';
import { SessionKeepAlive } from '@/ui/storage-access';
import { lazyScreen } from './lazyScreen';
import { useVisitor } from './useVisitor';

const DashboardApp = lazyScreen(() => import('@/dashboard'), 'DashboardApp');
const CallSummaryDashboard = lazyScreen(() => import('@/dashboard'), 'CallSummaryDashboard');
const TeamChatSubscription = lazyScreen(() => import('@/chat/subscriptions'), 'TeamChatSubscription');
/**
 * Handed on as a component, not an element, so `DashboardApp` decides where it is rendered.
 */
const SupportChat = lazyScreen(() => import('../support-chat/SupportChatWidget'), 'SupportChatWidget');

function Dashboard() {
  const { isLoggedIn } = useVisitor();
  // The inner `Suspense` confines the wait for the chat subscription, so the dashboard beside it
  // stays visible.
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
