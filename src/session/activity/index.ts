export { ActivityWatch } from './ActivityWatch';
export { ActivityRecord, GRACE_MS, IDLE_MS, SharedActivity } from './SharedActivity';
