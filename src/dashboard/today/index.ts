export { Clock, TodaysMeetings } from './TodaysMeetings';
