import { Route } from 'react-router';
import { SessionKeepAlive } from '@/ui/storage-access';
import { NotBuiltYet } from './NotBuiltYet';
import { useVisitor } from './useVisitor';

// const DashboardRoutes = lazyScreen(() => import('@/dashboard'), 'DashboardRoutes');
const DashboardRoutes = NotBuiltYet;
const StandaloneSummaryPage = NotBuiltYet;

function Dashboard() {
  return (
    <SessionKeepAlive isGuest={!useVisitor().isLoggedIn}>
      <DashboardRoutes />
    </SessionKeepAlive>
  );
}

export const dashboardRoutes = (
  <>
    <Route path="/conf/*" element={<Dashboard />} />
    <Route path="/summary/:id/*" element={<StandaloneSummaryPage />} />
  </>
);
