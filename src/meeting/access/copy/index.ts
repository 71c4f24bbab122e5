export { CopyDetailsButton } from './CopyDetailsButton';
export { MeetingLinkBox } from './MeetingLinkBox';
export { productName, useMeetingSummary } from './useMeetingSummary';
