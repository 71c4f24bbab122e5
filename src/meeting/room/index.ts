export { MeetingCallLoader } from './MeetingCallLoader';
