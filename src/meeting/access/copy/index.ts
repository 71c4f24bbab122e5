export { CopiedNote } from './CopiedNote';
export { CopyDetailsButton } from './CopyDetailsButton';
export { MeetingLinkBox } from './MeetingLinkBox';
export { useCopy } from './useCopy';
export { productName, useMeetingSummary } from './useMeetingSummary';
