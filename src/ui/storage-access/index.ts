export { SafariStorageAccessGate } from './SafariStorageAccessGate';
export { SessionKeepAlive } from './SessionKeepAlive';
