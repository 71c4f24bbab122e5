export { IncomingCall } from './IncomingCall';
export { Clock, TodaysMeetings } from './TodaysMeetings';
