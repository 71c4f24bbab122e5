/*
 * Sends the changes that a signed-in person makes to the account, and the two password forms
 * reached by a mailed link. The methods give `settle` a request together with what to do on
 * success, how to word a failure and where to report it; the results reach the store through
 * `AccountServerActions`. Most answers are account documents, and those fetched through `aboutUs`
 * are refused when they describe an account other than the page's. The link forms skip that check,
 * because signing in somebody else is a valid outcome there, and `enter` decides how to go on.
 */
import { type ChatMode, ConferenceMode } from '@/core/constants';
import { NativeShellHelpers } from '@/core/platform';
import { type Failure, type Outcome, RequestHelper, refusalOf, refusalText, settle } from '@/core/requests';
import type { AccountRecord, ConferenceCallSettings } from './AccountRecord';
import { AccountServerActions } from './AccountServerActions';
import { Account } from './AccountStore';
import { reported, statusOf } from './failure';
import { leaving } from './leaving';
import { phasesOf } from './phasesOf';

/** From the link of an invitation or of a reset mail. */
export interface PasswordLink {
  readonly password: string;
  readonly passwordConfirmation: string;
  readonly token: string;
  readonly id: number | string;
}

/**
 * With neither field given, `pauseNotifications` does nothing.
 */
export interface NotificationPause {
  /** 0 ends a pause. */
  readonly minutes?: number;
  readonly until?: Date | string;
}

const AGENDA = '/conf/conferences/create';

/** The service says why this account can't be deleted now: a company needs its last administrator. */
const KEPT = [403, 422];

const reason = 'errors.generic_error';
/**
 * Has no `succeed`, so a request that uses it alone changes nothing in the store when it works.
 */
const generalError = { reason, fail: AccountServerActions.receiveAccountError };
/**
 * Doesn't check whose account comes back. Requests for the page's own account go through `save`;
 * the link forms use this directly.
 */
const put = (operation: string, body?: object) =>
  RequestHelper.putJSON<AccountRecord>(`/accounts/${operation}/`, body);

/** An answer about somebody else says nothing about the page's own account, least of all that it was saved. */
async function aboutUs(answer: Promise<AccountRecord>): Promise<AccountRecord> {
  // A failed request rejects here unchanged, so the callers' `reason` still sees its status.
  const account = await answer;
  // Throwing turns the answer into a failure, which keeps the other account's data out of the
  // store.
  if (Account.isForeign(account)) throw new Error('The answer is about another account.');
  return account;
}
const save = (operation: string, body?: object) => aboutUs(put(operation, body));
/**
 * Spread it before any field that is to differ: `changeConferenceSettings` puts its own `reason`
 * after it, and the later one wins.
 */
const updated = { succeed: AccountServerActions.updateAccount, ...generalError };

/** Somebody who has typed no password hasn't typed a wrong one. */
const passwordRefusal = (typed: string | undefined) =>
  typed
    ? 'settings.your_password.input.error.invalid_current_password'
    : { field: 'current_password', message: 'validations.passwords.blank' };

/** What the service refuses in these fields has texts of the page's language. */
const REFUSED: Readonly<Record<string, string>> = {
  email: 'validations.users.email_taken',
};
/**
 * Chooses the text by the field that the service names. A refused `email` becomes
 * `validations.users.email_taken`, and a refused `current_password` depends on whether one was
 * typed. For other fields, or when none is named, the service's refusal is passed on as it is.
 */
function fieldRefusal(error: unknown, password: string | undefined) {
  const refusal = refusalOf(error);
  const field = typeof refusal === 'object' && 'field' in refusal && refusal.field;
  if (field === 'current_password') return passwordRefusal(password);
  return (field && REFUSED[field]) || refusal;
}

/**
 * A file sets the picture and the empty string removes it. Both go out as a form, since a file
 * can't travel in a JSON body.
 */
function postPicture(picture: File | '') {
  const form = new FormData();
  form.append('person[image_file]', picture);
  return settle(() => aboutUs(RequestHelper.post<AccountRecord>('/accounts/update/', form)), {
    succeed: AccountServerActions.updateAvatar,
    reason: reported('updateAvatar', 'settings.avatar.error'),
    fail: AccountServerActions.updateAvatarError,
  });
}

/**
 * Whoever has chosen a password by a mailed link is signed in. Where the page showed somebody else's account, it begins
 * anew: what it holds is theirs.
 */
function enter(account: AccountRecord, search = ''): void {
  NativeShellHelpers.flushCookies();
  // A guest's page holds nobody's data, so the account can be taken in directly, as can a page
  // that already shows the same account. Otherwise the page is loaded anew, for a new
  // administrator at `/conf/conferences/create?intro=true`.
  if (!Account.isGuest() && Account.isForeign(account)) RequestHelper.goToUrl(AGENDA + search);
  else AccountServerActions.signedIn(account, { pathname: AGENDA, search });
}

/** Requests that change the account once somebody is signed in, or sign in by a mailed link. */
export const settingsRequests = {
  // A 422 is an ordinary answer to wrong input, so it is shown but not reported.
  // `current_password` is sent with the changes and also decides how its refusal is worded.
  update: (changes: { readonly current_password?: string | undefined; readonly [field: string]: unknown }) =>
    settle(() => aboutUs(RequestHelper.putJSON<AccountRecord>('/accounts/', changes)), {
      ...phasesOf('UPDATE'),
      succeed: AccountServerActions.updateAccount,
      reason: reported('update', (error) => fieldRefusal(error, changes.current_password), [422]),
      fail: AccountServerActions.updateAccountError,
    }),

  createPassword: ({
    passwordConfirmation,
    gdprConsentDate,
    ...link
  }: PasswordLink & { gdprConsentDate?: Date | string | null }) =>
    settle(
      () =>
        put('create_password', {
          ...link,
          password_confirmation: passwordConfirmation,
          gdpr_consent_date: gdprConsentDate,
        }),
      {
        // An administrator is shown around the new company first.
        succeed: (account) => enter(account, account.admin_role ? '?intro=true' : ''),
        reason: refusalText,
        fail: AccountServerActions.createPasswordFailed,
      },
    ),

  // The rest of the link, `password`, `token` and `id`, is sent under its own names; only the
  // confirmation has to be renamed.
  resetPasswordChange: ({ passwordConfirmation, ...link }: PasswordLink) =>
    settle(() => put('reset_password', { ...link, password_confirmation: passwordConfirmation }), {
      succeed: (account) => enter(account),
      reason: refusalText,
      fail: AccountServerActions.resetPasswordChangeFailed,
    }),

  changePassword: (change: { password: string; passwordConfirmation: string; currentPassword: string }) =>
    settle(
      () =>
        save('change_password', {
          password: change.password,
          password_confirmation: change.passwordConfirmation,
          current_password: change.currentPassword,
        }),
      {
        succeed: AccountServerActions.updatedPassword,
        // Built for each failure because the text for 401 depends on what was typed. Without an
        // answer the status counts as 0, which has no entry, so `refusalOf` words that case and
        // all other statuses.
        reason(error) {
          const reasons: Record<number, Failure> = {
            401: passwordRefusal(change.currentPassword),
            422: 'validations.passwords.complexity',
          };
          return reasons[statusOf(error) ?? 0] ?? refusalOf(error);
        },
        fail: AccountServerActions.updatePasswordFailed,
      },
    ),

  /** Asks for a mail with a reset link. */
  resetPassword: (email: string) =>
    settle(() => RequestHelper.putJSON<{ message: string }>('/account/password_change_zeq', { email }), {
      ...phasesOf('ACCOUNT_API_RESET_PASSWORD'),
      succeed: ({ message }) => AccountServerActions.resetPassword(message),
      reason: refusalText,
      fail: AccountServerActions.resetPasswordFailed,
    }),

  // The argument's name is also the key in the request body, so renaming it would change what is
  // sent.
  changeConferenceSettings: (conference_call_settings: ConferenceCallSettings) =>
    settle(() => save('update', { account: { conference_call_settings } }), {
      ...phasesOf('ACCOUNT_API_CHANGE_CONFERENCE_CALL_SETTINGS'),
      ...updated,
      // Where meetings are streamed to takes texts that only the service can judge.
      reason: refusalOf,
    }),

  /** How the account's meetings start: who may speak, and who may write. */
  changeModeratorMode: (conference_mode: ConferenceMode, chat: ChatMode) =>
    settle(
      () =>
        save('update', {
          account: {
            conference_call_settings: {
              conference_mode,
              auto_mute:
                conference_mode === ConferenceMode.PRESENTATION_MODE ||
                conference_mode === ConferenceMode.FOCUS_MODE,
              soft_auto_mute: conference_mode === ConferenceMode.Q_AND_A_MODE,
              chat,
            },
          },
        }),
      updated,
    ),

  // `conference_security_code` may be `null`, but the key is required, so a caller has to say so
  // explicitly when there is no code.
  updateSecurity: (account: {
    conference_call_settings: { one_time_access_code: boolean };
    additional_security_type: number;
    conference_security_code: string | null;
  }) =>
    settle(() => save('update', { account }), {
      ...phasesOf('ACCOUNT_API_SECURITY'),
      succeed: AccountServerActions.updateSecurity,
      reason: reported('updateSecurity', 'errors.account.additional_security'),
      fail: AccountServerActions.updateSecurityError,
    }),

  updateOtpEnabled: (otp_enabled: boolean) =>
    settle(() => save('update', { account: { otp_enabled } }), updated),

  // The field stands at the top of the body, not under `account` as in `updateOtpEnabled`, though
  // both use the same address. The answer also goes to `receiveAccount` instead of
  // `updateAccount`.
  changeWaitingRoom: (waiting_room_allowed: boolean) =>
    settle(() => save('update', { waiting_room_allowed }), {
      succeed: AccountServerActions.receiveAccount,
      ...generalError,
    }),

  changeConferenceInvites: (calendar_invites: boolean, sms_invites: boolean) =>
    settle(() => save('update', { calendar_invites, sms_invites }), {
      ...phasesOf('CHANGE_CONFERENCE_INVITES'),
      succeed: AccountServerActions.changeConferenceInvites,
      reason,
      fail: AccountServerActions.changeConferenceInvitesFailed,
    }),

  updateAvatar: (picture: File) => postPicture(picture),
  removeAvatar: () => postPicture(''),

  changePrimaryDialInNumbers: (dial_in_ids: readonly (number | string)[]) =>
    settle(() => save('change_dial_ins', { dial_in_ids }), {
      succeed: AccountServerActions.updatedPrimaryDialinNumber,
      ...generalError,
    }),

  // Shares the `UPDATE` phases with `update`, so a button that follows that type waits for either
  // request.
  setCallMeNumber: (number_id: number | string | null) =>
    settle(() => save('set_callme_number', { number_id }), {
      ...phasesOf('UPDATE'),
      succeed: AccountServerActions.updatedCallMeNumber,
      // somebody else may have chosen it in the meantime
      reason: refusalText,
      fail: AccountServerActions.receiveAccountError,
    }),

  // Sends no body: the service makes up the new code and returns it in the account document, from
  // which the store takes it.
  getNewAccessCode: () =>
    settle(() => save('regenerate_access'), {
      succeed: AccountServerActions.updatedAccessCode,
      reason,
      fail: AccountServerActions.updateAccessCodeFailed,
    }),

  getNewModeratorPin: () =>
    settle(() => save('regenerate_moderator'), {
      succeed: AccountServerActions.updatedModeratorPin,
      reason,
      fail: AccountServerActions.updateModeratorPinFailed,
    }),

  /** The new state arrives with the next account document. */
  async pauseNotifications({ minutes, until }: NotificationPause): Promise<Outcome | undefined> {
    // Brings a date or a text into one form, both for the comparison below and for the ISO text
    // that is sent.
    const end = until === undefined ? undefined : new Date(until);
    // Tests for `undefined` because 0 is a valid value that ends a pause.
    if (minutes === undefined && !end) return undefined;
    // A pause has to end in the future: `minutes: -5` or an `until` of a moment ago returns
    // `undefined` without a request. Missing minutes count as 0 here and pass, leaving the
    // decision to `until`.
    if ((minutes ?? 0) < 0 || (end && end.getTime() <= Date.now())) return undefined;
    return settle(() => save('pause_notification', { minutes, until: end?.toISOString() }), generalError);
  },

  loadApiTokens: () => settle(() => RequestHelper.getJSON<AccountRecord>('/accounts/api_tokens/'), updated),
  // Like loading and deleting tokens, this is answered with an account document, so `updated` can
  // put the new list into the store.
  createApiTokens: (client_id: string) =>
    settle(() => RequestHelper.postJSON<AccountRecord>('/accounts/api_tokens/', { client_id }), updated),
  // Encoding keeps the id within one part of the path: `a/b` becomes `a%2Fb` and can't lead to
  // another address.
  deleteApiTokens: (id: number | string) =>
    settle(
      () => RequestHelper.deleteJSON<AccountRecord>(`/accounts/api_tokens/${encodeURIComponent(id)}`),
      updated,
    ),

  // A 422 means that the name was refused, which is an answer to the question: it is shown but not
  // reported.
  validatePublicUsername: (public_username: string) =>
    settle(() => RequestHelper.putJSON('/account/validate_public_username', { public_username }), {
      ...phasesOf('ACCOUNT_VALIDATE_PUBLIC_USERNAME'),
      succeed: AccountServerActions.validatePublicUsername,
      reason: reported('validatePublicUsername', refusalText, [422]),
      fail: AccountServerActions.validatePublicUsernameError,
    }),

  // The request is a GET, so `changes: true` has to mark it as one that changes something.
  // `leaving` treats a lost answer as success if nobody is signed in afterwards, but passes on
  // every refusal. Only `starting` is given, so a button keeps waiting while the page reloads. For
  // 403 and 422 the person reads the service's own reason and nothing is reported; a 500 gives the
  // general text and a report.
  deleteAccount: () =>
    settle(() => leaving(RequestHelper.getJSON('/beta/opt_out/', null, {}, { changes: true })), {
      starting: phasesOf('DELETE_ACCOUNT').starting,
      // The page starts anew: all that it holds is the deleted account's.
      succeed: () => RequestHelper.goToUrl('/'),
      reason: reported(
        'deleteAccount',
        (error) => (KEPT.includes(statusOf(error) ?? 0) ? refusalOf(error) : 'errors.account.delete'),
        KEPT,
      ),
      fail: AccountServerActions.deleteAccountError,
    }),
};
