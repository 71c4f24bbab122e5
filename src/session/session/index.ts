export { SessionActions } from './SessionActions';
export { SessionAPI } from './SessionAPI';
export { Session, type SessionEvents, type SessionRecord, SessionStore } from './SessionStore';
