export { Session, type SessionEvents, type SessionRecord, SessionStore } from './SessionStore';
