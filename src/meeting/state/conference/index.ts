export { ConferenceCallActions } from './ConferenceCallActions';
export type { DialOutTarget, GuestInvite } from './ConferenceCallAPI';
export { ConferenceCallChannel, type ConferenceChannelParameters } from './ConferenceCallChannel';
export type * from './ConferenceCallRecord';
export { ConferenceCall, ConferenceCallStore } from './ConferenceCallStore';
export type {
  AddedParticipant,
  ConferenceCallEvents,
  ConferenceRequestType,
} from './conferencePayloads';
