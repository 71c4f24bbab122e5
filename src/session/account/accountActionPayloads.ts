/*
 * Merges the payload type of each account action into the dispatcher's `ActionPayloads` interface,
 * so it adds types and no runtime code. Actions that report a change carry the account record, and
 * those that sign somebody in can add where to go on. Failures carry an optional error or nothing
 * at all.
 */
import type { Nothing } from '@/core/dispatcher';
import type { Failure } from '@/core/requests';
import type { AccountRecord } from './AccountRecord';
import type { AccountRequestParams, AccountRequestType } from './accountRequests';

/** Where to go after a sign-in: a path, or a path with its query apart. */
export type RedirectTarget = string | { readonly pathname: string; readonly search: string };

/** A company that knows an e-mail address. */
export interface AccountDomain {
  readonly openid_provider?: string | null;
  readonly subdomain?: string | null;
  readonly host_url: string;
}

export type AccountError = Failure;

interface WithAccount {
  account: AccountRecord;
}
/**
 * The error may be left out, so a handler needs a text of its own for that case.
 */
interface WithError {
  error?: AccountError;
}
interface SignedIn extends WithAccount {
  /**
   * May be absent or `false` as well as a path, so test it before reading `pathname` from it.
   */
  redirectTo?: RedirectTarget | false;
}

/**
 * The imports above make this a module, so the block extends the dispatcher's interface instead of
 * replacing it. The path has to resolve to the same module as the dispatcher's own.
 */
declare module '@/core/dispatcher' {
  interface ActionPayloads {
    RECEIVE_ACCOUNT: SignedIn;
    UPDATE_ACCOUNT: WithAccount;
    ACCOUNT_SIGN_IN: SignedIn;
    /** The one-time code was accepted: a sign-in. */
    ACCOUNT_OTP_CONFIRM: SignedIn;
    ACCOUNT_SIGN_OUT: Nothing;
    ACCOUNT_RESET: Nothing;
    UPDATED_PASSWORD: WithAccount;
    UPDATED_ACCESS_CODE: WithAccount;
    UPDATED_MODERATOR_PIN: WithAccount;
    UPDATED_CALL_ME_NUMBER: WithAccount;
    UPDATED_PRIMARY_DIAL_IN_NUMBER: WithAccount;
    CHANGE_CONFERENCE_INVITES: WithAccount;
    UPDATE_ACCOUNT_SECURITY: WithAccount;
    UPDATE_ACCOUNT_AVATAR: WithAccount;
    ACCOUNT_RESET_PASSWORD: { message: string };
    RECEIVE_ACCOUNT_DOMAINS: { email: string; domains: readonly AccountDomain[] };
    ACCOUNT_VERIFY_PIN: Nothing;
    ACCOUNT_VALIDATE_PUBLIC_USERNAME: Nothing;

    RECEIVE_ACCOUNT_ERROR: WithError;
    LOAD_ACCOUNT_ERROR: WithError;
    UPDATE_ACCOUNT_ERROR: WithError;
    LOGIN_FAILED: WithError;
    UPDATE_PASSWORD_FAILED: WithError;
    ACCOUNT_SIGN_OUT_FAILED: WithError;
    ACCOUNT_RESET_PASSWORD_FAILED: WithError;
    UPDATE_ACCOUNT_SECURITY_ERROR: WithError;
    UPDATE_ACCESS_CODE_FAILED: Nothing;
    UPDATE_MODERATOR_PIN_FAILED: Nothing;
    CHANGE_CONFERENCE_INVITES_FAILED: Nothing;
    DELETE_ACCOUNT_ERROR: Nothing;
    UPDATE_ACCOUNT_AVATAR_ERROR: WithError;
    ACCOUNT_VERIFY_PIN_FAILED: WithError;
    ACCOUNT_VALIDATE_PUBLIC_USERNAME_ERROR: WithError;
    ACCOUNT_RESET_PASSWORD_CHANGE_FAILED: WithError;
    ACCOUNT_CREATE_PASSWORD_FAILED: WithError;

    ACCOUNT_API_REQUEST_STARTING: { requestType: AccountRequestType };
    /**
     * `params` is optional: `phasesOf`, for one, reports the end of a request by its type alone.
     */
    ACCOUNT_API_REQUEST_DONE: { requestType: AccountRequestType; params?: AccountRequestParams };
  }
}
