import { DashboardFrame } from './DashboardFrame';
import { PageNotBuiltYet } from './NotBuiltYet';

const CallSummaryPage = PageNotBuiltYet;

/** A single meeting's summary, as people open it from a mail. */
export const CallSummaryDashboard = () => (
  <DashboardFrame isQuickSummary>
    <CallSummaryPage />
  </DashboardFrame>
);
