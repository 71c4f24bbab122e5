export { CustomerNotificationStore } from './CustomerNotificationStore';
export { type CustomerNotification, CustomerNotifications } from './CustomerNotifications';
export { SessionActions } from './SessionActions';
export { SessionAPI } from './SessionAPI';
export { Session, type SessionEvents, type SessionRecord, SessionStore } from './SessionStore';
export { TimezoneProvider } from './TimezoneProvider';
export { timezoneReport } from './TimezoneReport';
export { UserPresencePinger } from './UserPresencePinger';
