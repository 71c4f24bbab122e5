export { soon } from './initialDetails';
export { OneTimeAccessCode, OneTimeAccessCodeStore } from './OneTimeAccessCode';
export type { ScheduledConference } from './ScheduledConference';
export { SchedulingDetailsActions } from './SchedulingDetailsActions';
export { SchedulingDetailsStore } from './SchedulingDetailsStore';
export { needsAccessCode } from './scheduleConference';
export { useSchedulingForm } from './useSchedulingForm';
export { durationText, WhenText } from './when';
