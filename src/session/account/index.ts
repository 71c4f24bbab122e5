export { AccountActions } from './AccountActions';
export { AccountChannel, followAccount } from './AccountChannel';
export type * from './AccountRecord';
export { AccountServerActions } from './AccountServerActions';
export { Account, AccountStore } from './AccountStore';
export type { AccountDomain, AccountError, RedirectTarget } from './accountActionPayloads';
export { signOutSteps } from './signOutSteps';
