export { OneTimeAccessCode, OneTimeAccessCodeStore } from './OneTimeAccessCode';
export type { PollAnswer, PollQuestion } from './PollQuestion';
export type { ScheduledConference, ScheduledParticipant, WebinarOptions } from './ScheduledConference';
export { SchedulingDetailsActions } from './SchedulingDetailsActions';
export { SchedulingDetailsStore } from './SchedulingDetailsStore';
export type { SchedulingForm } from './SchedulingForm';
export { needsAccessCode } from './scheduleConference';
export { useSchedulingForm } from './useSchedulingForm';
