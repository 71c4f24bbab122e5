export { ConferenceCallActions } from './ConferenceCallActions';
export type { DialOutTarget, GuestInvite } from './ConferenceCallAPI';
export { ConferenceCallChannel } from './ConferenceCallChannel';
export type * from './ConferenceCallRecord';
export { ConferenceCall } from './ConferenceCallStore';
