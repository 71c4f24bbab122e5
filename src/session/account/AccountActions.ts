/*
 * Checks what a person has entered before any request about the account is sent. The exported
 * object takes over all of `AccountAPI` and then replaces by name the calls that need a check or a
 * step beforehand, so the spread has to come first. A fault goes through `refuse`, which tells it
 * to one of the `AccountServerActions` and returns it as `{ error }` without a request. Otherwise
 * the caller gets the outcome of the `AccountAPI` call.
 */
import type { Failure, Outcome } from '@/core/requests';
import {
  validateEmail,
  validateName,
  validatePassword,
  validateSecurity,
  validateUsername,
  validateWebsiteURL,
} from '@/core/validation';
import { AccountAPI } from './AccountAPI';
import type { AccountRecord } from './AccountRecord';
import { AccountServerActions } from './AccountServerActions';
import type { AccountError, RedirectTarget } from './accountActionPayloads';
import type { NewAccount } from './signInRequests';
import { signOutSteps } from './signOutSteps';

export interface ContactDetails {
  readonly name: string;
  readonly email: string;
  readonly currentPassword?: string;
  readonly publicEmail?: string;
  readonly website?: string;
  readonly dateOfBirth?: string | null;
  readonly about?: string;
}

/**
 * Looks at the name alone and wants at least one character before the dot: "me.JPEG" passes,
 * ".png" doesn't.
 */
const PICTURE = /.\.(gif|png|jpe?g)$/i;

/**
 * Gives the first fault, or undefined for a good pair. A password that breaks the rules is
 * reported as such even if the confirmation is missing too.
 */
function passwordFault({
  password,
  passwordConfirmation,
}: Record<'password' | 'passwordConfirmation', string>) {
  const fault = validatePassword(password);
  if (fault) return fault;
  if (!passwordConfirmation) return 'validations.passwords.no_confirmation';
  return password === passwordConfirmation ? undefined : 'validations.passwords.confirmation_mismatch';
}

/** The answer to what can't be sent as it is. */
function refuse(error: Failure, tell: (error: Failure) => void): Extract<Outcome, { error: Failure }> {
  tell(error);
  return { error };
}

/** Runs a request whose passwords are good; else says what is wrong with them. */
const withGoodPassword =
  <T extends { password: string; passwordConfirmation: string }>(
    request: (change: T) => Promise<Outcome<AccountRecord>>,
  ) =>
  async (change: T) => {
    // Each method wrapped in this way reports a fault through `updatePasswordFailed`; a good
    // change is passed on whole, confirmation included.
    const fault = passwordFault(change);
    return fault ? refuse(fault, AccountServerActions.updatePasswordFailed) : request(change);
  };

/** All texts but passwords, which may begin and end with a blank. */
const trimmed = <T extends object>(record: T): T =>
  Object.fromEntries(
    Object.entries(record).map(([key, value]) => {
      // Numbers, null and undefined pass through untouched, so a `dateOfBirth` of null stays null.
      const isText = typeof value === 'string' && key !== 'currentPassword';
      return [key, isText ? value.trim() : value];
    }),
  ) as T;

/** What screens call. Answers and failures reach them as events of the `Account` store. */
export const AccountActions = Object.freeze({
  ...AccountAPI,

  async signUp(account: NewAccount, redirectTo?: RedirectTarget | false) {
    // `??` stops at the first fault, so one is told at a time. With an `authToken` the password
    // isn't checked.
    const fault: AccountError | undefined =
      validateName(account.name) ??
      validateEmail(account.email) ??
      (account.authToken ? undefined : validatePassword(account.password));
    return fault
      ? refuse(fault, AccountServerActions.receiveAccountError)
      : AccountAPI.signUp(account, redirectTo);
  },

  async signOut(skipReload = false) {
    // Awaited, so the steps are done before the sign-out request goes out; if they rejected, it
    // wouldn't be sent.
    await signOutSteps.run();
    return AccountAPI.signOut(skipReload);
  },

  createPassword: withGoodPassword(AccountAPI.createPassword),
  resetPasswordChange: withGoodPassword(AccountAPI.resetPasswordChange),
  changePassword: withGoodPassword(AccountAPI.changePassword),

  async changeContactDetails(details: ContactDetails) {
    const { name, email, currentPassword, publicEmail, website, dateOfBirth, about } = trimmed(details);
    // Runs on the trimmed values: a website of blanks has become '' by now, skips its check and is
    // sent as ''. Name and email are checked in any case.
    const fault =
      validateName(name) ??
      validateEmail(email) ??
      (publicEmail ? validateEmail(publicEmail, true) : undefined) ??
      (website ? validateWebsiteURL(website) : undefined);
    if (fault) return refuse(fault, AccountServerActions.updateAccountError);
    // The email is sent twice, because it also serves as the username.
    return AccountAPI.update({
      current_password: currentPassword,
      person: { name, email, public_email_address: publicEmail, website, date_of_birth: dateOfBirth, about },
      account_credentials: { username: email },
    });
  },

  async updateSecurity(
    oneTimeAccessCode: boolean,
    type: number | string,
    passcode?: string | null,
  ): Promise<Outcome | undefined> {
    const settings = validateSecurity(oneTimeAccessCode, type, passcode);
    if (settings.error !== undefined) return refuse(settings.error, AccountServerActions.updateSecurityError);
    // Settings without this key, though free of error, mean that there is nothing to send; the
    // caller then gets undefined instead of an outcome.
    if (!('additionalSecurityType' in settings)) return undefined;
    return AccountAPI.updateSecurity({
      conference_call_settings: { one_time_access_code: settings.oneTimeAccessCodeEnabled },
      additional_security_type: settings.additionalSecurityType,
      conference_security_code: settings.sharedPasscode,
    });
  },

  async updateAvatar(picture: File | null | undefined) {
    // No file at all is answered like one of the wrong kind.
    return picture && PICTURE.test(picture.name)
      ? AccountAPI.updateAvatar(picture)
      : refuse('settings.avatar.unsupported_file', AccountServerActions.updateAvatarError);
  },

  async validatePublicUsername(name: string) {
    const fault = validateUsername(name);
    return fault
      ? refuse(fault, AccountServerActions.receiveAccountError)
      : AccountAPI.validatePublicUsername(name);
  },
});
