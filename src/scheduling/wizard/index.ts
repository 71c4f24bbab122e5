export { ScheduleRoute } from './ScheduleRoute';
