export { CopyDetailsButton } from './CopyDetailsButton';
export { MeetingLinkBox } from './MeetingLinkBox';
export { useMeetingSummary } from './useMeetingSummary';
