export { ActModal } from './ActModal';
export { AddToCalendar } from './AddToCalendar';
export { ConferencePreview } from './ConferencePreview';
export { MeetingDay, MeetingSpan, MeetingStart } from './MeetingTimes';
