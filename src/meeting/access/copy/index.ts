export { CopyDetailsButton } from './CopyDetailsButton';
export { MeetingLinkBox } from './MeetingLinkBox';
