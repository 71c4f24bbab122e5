export { SessionActions } from './SessionActions';
export { SessionAPI } from './SessionAPI';
export { Session, type SessionRecord } from './SessionStore';
