/*
 * Turns answers and failures of account requests into dispatched actions. Three small factories
 * cover the common shapes: an account, an optional error, or a bare type; the remaining entries
 * are written out because they carry other fields. Nothing is stored or checked here: whether an
 * answer belongs to the held account is decided by the store that handles the action.
 */
import { dispatch } from '@/core/dispatcher';
import type { AccountRecord } from './AccountRecord';
import type { AccountDomain, AccountError, RedirectTarget } from './accountActionPayloads';
import type { AccountRequestParams, AccountRequestType } from './accountRequests';

/**
 * Actions whose only payload is an account. The union keeps `received` from being used for a type
 * that needs more.
 */
type AccountUpdate =
  | 'RECEIVE_ACCOUNT'
  | 'UPDATE_ACCOUNT'
  | 'UPDATED_ACCESS_CODE'
  | 'UPDATED_PASSWORD'
  | 'UPDATED_MODERATOR_PIN'
  | 'UPDATED_PRIMARY_DIAL_IN_NUMBER'
  | 'UPDATED_CALL_ME_NUMBER'
  | 'CHANGE_CONFERENCE_INVITES'
  | 'UPDATE_ACCOUNT_AVATAR'
  | 'UPDATE_ACCOUNT_SECURITY';
/**
 * Failures that may carry an error for the store to hand on to its listeners.
 */
type AccountFailure =
  | 'RECEIVE_ACCOUNT_ERROR'
  | 'LOAD_ACCOUNT_ERROR'
  | 'UPDATE_ACCOUNT_ERROR'
  | 'LOGIN_FAILED'
  | 'UPDATE_PASSWORD_FAILED'
  | 'ACCOUNT_SIGN_OUT_FAILED'
  | 'ACCOUNT_RESET_PASSWORD_FAILED'
  | 'ACCOUNT_RESET_PASSWORD_CHANGE_FAILED'
  | 'ACCOUNT_CREATE_PASSWORD_FAILED'
  | 'ACCOUNT_VERIFY_PIN_FAILED'
  | 'UPDATE_ACCOUNT_AVATAR_ERROR'
  | 'UPDATE_ACCOUNT_SECURITY_ERROR'
  | 'ACCOUNT_VALIDATE_PUBLIC_USERNAME_ERROR';
/**
 * Actions without a payload. The failures among them can't bring a reason, so the store emits a
 * bare ERROR or, for a failed deletion, a text of its own.
 */
type AccountSignal =
  | 'ACCOUNT_RESET'
  | 'ACCOUNT_SIGN_OUT'
  | 'ACCOUNT_VERIFY_PIN'
  | 'ACCOUNT_VALIDATE_PUBLIC_USERNAME'
  | 'UPDATE_ACCESS_CODE_FAILED'
  | 'UPDATE_MODERATOR_PIN_FAILED'
  | 'CHANGE_CONFERENCE_INVITES_FAILED'
  | 'DELETE_ACCOUNT_ERROR';

const received = (type: AccountUpdate) => (account: AccountRecord) => dispatch({ type, account });
/**
 * Without an error the key is left out altogether, since spreading false adds nothing:
 * `loginFailed()` dispatches just the type.
 */
const failed = (type: AccountFailure) => (error?: AccountError) =>
  dispatch({ type, ...(error !== undefined && { error }) });
const signal = (type: AccountSignal) => () => dispatch({ type });

/** What the service's answers about the account become. */
export const AccountServerActions = Object.freeze({
  // The store looks `requestType` up in a table to find the event that it announces for the start,
  // and another for the end.
  requestStarting: (requestType: AccountRequestType) =>
    dispatch({ type: 'ACCOUNT_API_REQUEST_STARTING', requestType }),
  // Absent params are left out of the action; the store then gives listeners an empty object.
  requestDone: (requestType: AccountRequestType, params?: AccountRequestParams) =>
    dispatch({ type: 'ACCOUNT_API_REQUEST_DONE', requestType, ...(params && { params }) }),

  receiveAccount: received('RECEIVE_ACCOUNT'),
  receiveAccountError: failed('RECEIVE_ACCOUNT_ERROR'),
  loadAccountError: failed('LOAD_ACCOUNT_ERROR'),
  reset: signal('ACCOUNT_RESET'),

  // `redirectTo` replaces the held target even when it is undefined, so a sign-in without one
  // forgets an earlier target.
  signedIn: (account: AccountRecord, redirectTo?: RedirectTarget | false) =>
    dispatch({ type: 'ACCOUNT_SIGN_IN', account, redirectTo }),
  /** The one-time code was accepted. */
  otpHandler: (account: AccountRecord, redirectTo?: RedirectTarget | false) =>
    dispatch({ type: 'ACCOUNT_OTP_CONFIRM', account, redirectTo }),
  loginFailed: failed('LOGIN_FAILED'),
  signOut: signal('ACCOUNT_SIGN_OUT'),
  signOutFailed: failed('ACCOUNT_SIGN_OUT_FAILED'),
  receiveAccountDomains: (email: string, domains: readonly AccountDomain[]) =>
    dispatch({ type: 'RECEIVE_ACCOUNT_DOMAINS', email, domains }),
  verifyPin: signal('ACCOUNT_VERIFY_PIN'),
  verifyPinFailed: failed('ACCOUNT_VERIFY_PIN_FAILED'),

  // The message isn't kept in the state; the store passes it straight to listeners as an argument
  // of CHANGE.
  resetPassword: (message: string) => dispatch({ type: 'ACCOUNT_RESET_PASSWORD', message }),
  resetPasswordFailed: failed('ACCOUNT_RESET_PASSWORD_FAILED'),
  resetPasswordChangeFailed: failed('ACCOUNT_RESET_PASSWORD_CHANGE_FAILED'),
  createPasswordFailed: failed('ACCOUNT_CREATE_PASSWORD_FAILED'),
  updatedPassword: received('UPDATED_PASSWORD'),
  updatePasswordFailed: failed('UPDATE_PASSWORD_FAILED'),

  updateAccount: received('UPDATE_ACCOUNT'),
  updateAccountError: failed('UPDATE_ACCOUNT_ERROR'),
  updatedAccessCode: received('UPDATED_ACCESS_CODE'),
  updateAccessCodeFailed: signal('UPDATE_ACCESS_CODE_FAILED'),
  updatedModeratorPin: received('UPDATED_MODERATOR_PIN'),
  updateModeratorPinFailed: signal('UPDATE_MODERATOR_PIN_FAILED'),
  updatedPrimaryDialinNumber: received('UPDATED_PRIMARY_DIAL_IN_NUMBER'),
  updatedCallMeNumber: received('UPDATED_CALL_ME_NUMBER'),
  changeConferenceInvites: received('CHANGE_CONFERENCE_INVITES'),
  changeConferenceInvitesFailed: signal('CHANGE_CONFERENCE_INVITES_FAILED'),
  updateAvatar: received('UPDATE_ACCOUNT_AVATAR'),
  updateAvatarError: failed('UPDATE_ACCOUNT_AVATAR_ERROR'),
  updateSecurity: received('UPDATE_ACCOUNT_SECURITY'),
  updateSecurityError: failed('UPDATE_ACCOUNT_SECURITY_ERROR'),
  validatePublicUsername: signal('ACCOUNT_VALIDATE_PUBLIC_USERNAME'),
  validatePublicUsernameError: failed('ACCOUNT_VALIDATE_PUBLIC_USERNAME_ERROR'),
  deleteAccountError: signal('DELETE_ACCOUNT_ERROR'),
});
