export { goToScheduleOf, ScheduleLink } from './ScheduleLink';
