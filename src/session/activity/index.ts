export { ActivityWatch } from './ActivityWatch';
export { GRACE_MS, IDLE_MS, SharedActivity } from './SharedActivity';
