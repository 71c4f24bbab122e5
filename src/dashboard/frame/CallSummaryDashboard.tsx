import { NotBuiltYet } from '@/ui/error/NotBuiltYet';
import { DashboardFrame } from './DashboardFrame';

const CallSummaryPage = NotBuiltYet;

/** A single meeting's summary, as people open it from a mail. */
export const CallSummaryDashboard = () => (
  <DashboardFrame isQuickSummary>
    <CallSummaryPage />
  </DashboardFrame>
);
