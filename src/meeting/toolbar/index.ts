export { CallControlBar } from './CallControlBar';
export { MeetingDetailsButton } from './MeetingDetailsButton';
