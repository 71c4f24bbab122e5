export { DashboardActions } from './DashboardActions';
export { DashboardStore } from './DashboardStore';
