/** The two screens that the shell's routes load. Parts that other rooms use have entrances of their own in the folders. */
export { CallSummaryDashboard } from './frame/CallSummaryDashboard';
export { DashboardApp } from './frame/DashboardApp';
