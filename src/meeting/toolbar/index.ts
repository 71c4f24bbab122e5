export { CallControlBar } from './CallControlBar';
export { MeetingDetailsButton } from './MeetingDetailsButton';
export { RoomVoice } from './RoomVoice';
export { useStandingRules } from './useStandingRules';
