import { DashboardFrame } from './DashboardFrame';
import { NotHereYet } from './NotHereYet';

const CallSummaryPage = NotHereYet;

/** A single meeting's summary, as people open it from a mail. */
export const CallSummaryDashboard = () => (
  <DashboardFrame isQuickSummary>
    <CallSummaryPage />
  </DashboardFrame>
);
