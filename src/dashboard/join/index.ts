export { JoinConferenceButton, showJoinModal } from './JoinConferenceButton';
export { MeetingOptionsPopover } from './MeetingOptionsPopover';
export { StartMeetingOptions } from './StartMeetingOptions';
export { StartOptionsModal } from './StartOptionsModal';
export { goToMeeting, joinByAudioDashboard } from './startOptions';
export { useJoinSettings } from './useJoinSettings';
