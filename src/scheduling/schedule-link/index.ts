export { goToScheduleOf, ScheduleLink, useMayPlan } from './ScheduleLink';
