export { useParticipantsInMenu } from './barSlots';
export { CallControlBar } from './CallControlBar';
export { MeetingDetailsButton } from './MeetingDetailsButton';
