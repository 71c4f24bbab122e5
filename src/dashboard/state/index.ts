export { DashboardActions } from './DashboardActions';
export { type DashboardEvents, DashboardStore } from './DashboardStore';
