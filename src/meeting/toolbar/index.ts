export { CallControlBar } from './CallControlBar';
export { RoomVoice } from './RoomVoice';
export { useStandingRules } from './useStandingRules';
