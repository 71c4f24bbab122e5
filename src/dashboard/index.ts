/** The two screens that the shell's routes load. Parts that other rooms use have entrances of their own in the folders. */
export { CallSummaryDashboard as StandaloneSummaryPage } from './frame/CallSummaryDashboard';
export { DashboardApp as DashboardRoutes } from './frame/DashboardApp';
