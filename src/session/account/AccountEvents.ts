/*
 * Names the events that the account store emits and the arguments that listeners get with each; an
 * error is optional because some failures are announced without one.
 */
import type { Action, StoreEvents } from '@/core/dispatcher';
import type { AccountDomain, AccountError } from './accountActionPayloads';
import type { AccountRequestEvents } from './accountRequests';

export interface AccountEvents extends StoreEvents, AccountRequestEvents {
  /** A change that the user asked for was saved. */
  UPDATE: [];
  ERROR: [error?: AccountError];
  LOAD_ERROR_EVENT: [error?: AccountError];
  /**
   * The whole action is handed on, so a listener can tell by its `type` which step was passed, and
   * `redirectTo` comes with it.
   */
  SIGN_IN_EVENT: [action: Action<'ACCOUNT_SIGN_IN'> | Action<'ACCOUNT_OTP_CONFIRM'>];
  SIGN_OUT_EVENT: [];
  RECEIVE_ACCOUNT_DOMAINS: [email: string, domains: readonly AccountDomain[]];
  UPDATE_ACCOUNT_AVATAR: [];
  UPDATE_ACCOUNT_AVATAR_ERROR: [error?: AccountError];
  ACCOUNT_VERIFY_PIN: [];
  ACCOUNT_VERIFY_PIN_FAILED: [error?: AccountError];
  ACCOUNT_VALIDATE_PUBLIC_USERNAME: [];
  ACCOUNT_VALIDATE_PUBLIC_USERNAME_ERROR: [error?: AccountError];
  ACCOUNT_RESET_PASSWORD_CHANGE_FAILED: [error?: AccountError];
  ACCOUNT_CREATE_PASSWORD_FAILED: [error?: AccountError];
}
