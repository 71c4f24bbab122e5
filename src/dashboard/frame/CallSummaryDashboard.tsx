import { lazyScreen } from '@/ui/loading/lazyScreen';
import { DashboardFrame } from './DashboardFrame';

const CallSummaryPage = lazyScreen(() => import('@/summary'), 'CallSummaryPage');

/** A single meeting's summary, as people open it from a mail. */
export const CallSummaryDashboard = () => (
  <DashboardFrame isQuickSummary>
    <CallSummaryPage />
  </DashboardFrame>
);
