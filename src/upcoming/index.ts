export { CURRENT_MONTH } from './normalizeMonth';
export { UpcomingConferenceActions } from './UpcomingConferenceActions';
export type * from './UpcomingConferenceEntry';
export { UpcomingConferencesStore } from './UpcomingConferencesStore';
export { useBegun } from './useBegun';
export { useDecline } from './useDecline';
export { useUpcomingConferences } from './useUpcomingConferences';
export { useUpcomingNews } from './useUpcomingNews';
