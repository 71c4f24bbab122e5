export type { AccountEvents } from './AccountEvents';
export type * from './AccountRecord';
export { Account, AccountStore } from './AccountStore';
export type { AccountDomain, AccountError, RedirectTarget } from './accountActionPayloads';
export type { AccountRequestParams, AccountRequestType } from './accountRequests';
