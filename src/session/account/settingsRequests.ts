import { type ChatMode, ConferenceMode } from '@/core/constants';
import { errorReporter } from '@/core/errors';
import { NativeShellHelpers } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { settle } from '../settle';
import type { AccountRecord, ConferenceCallSettings } from './AccountRecord';
import { AccountServerActions } from './AccountServerActions';
import type { AccountError } from './accountActionPayloads';
import { isRefusal, reasonOf, statusOf } from './failure';
import { settleInPhases } from './settleInPhases';

/** From the link of an invitation or of a reset mail. */
export interface PasswordLink {
  readonly password: string;
  readonly passwordConfirmation: string;
  readonly token: string;
  readonly id: number | string;
}

export interface NotificationPause {
  /** 0 ends a pause. */
  readonly minutes?: number;
  readonly until?: Date | string;
}

const AGENDA = '/conf/conferences/create';

const generalError = () => AccountServerActions.receiveAccountError('errors.generic_error');
const put = (operation: string, body?: object) =>
  RequestHelper.putJSON<AccountRecord>(`/accounts/${operation}/`, body);
const updated = { succeed: AccountServerActions.updateAccount, fail: generalError };

async function postPicture(picture: File | ''): Promise<void> {
  const form = new FormData();
  form.append('person[image_file]', picture);
  await settle(RequestHelper.post<AccountRecord>('/accounts/update/', form), {
    succeed: AccountServerActions.updateAvatar,
    fail(error) {
      errorReporter.sendError('api/Account#updateAvatar', error);
      AccountServerActions.updateAvatarError('settings.avatar.error');
    },
  });
}

/** Requests that change the account once somebody is signed in, or sign in by a mailed link. */
export const settingsRequests = {
  update: (changes: object) =>
    settleInPhases('UPDATE', () => RequestHelper.putJSON<AccountRecord>('/accounts/', changes), {
      succeed: AccountServerActions.updateAccount,
      fail(error) {
        if (statusOf(error) !== 422) errorReporter.sendError('api/Account#update', error);
        AccountServerActions.updateAccountError(
          isRefusal(error) ? (error as AccountError) : 'errors.generic_error',
        );
      },
    }),

  createPassword: ({
    passwordConfirmation,
    gdprConsentDate,
    ...link
  }: PasswordLink & { gdprConsentDate?: Date | string | null }) =>
    settle(
      put('create_password', {
        ...link,
        password_confirmation: passwordConfirmation,
        gdpr_consent_date: gdprConsentDate,
      }),
      {
        succeed(account) {
          NativeShellHelpers.flushCookies();
          // An administrator is shown around the new company first.
          const search = account.admin_role ? '?intro=true' : '';
          AccountServerActions.signedIn(account, { pathname: AGENDA, search });
        },
        fail: (error) => AccountServerActions.createPasswordFailed(reasonOf(error)),
      },
    ),

  resetPasswordChange: ({ passwordConfirmation, ...link }: PasswordLink) =>
    settle(put('reset_password', { ...link, password_confirmation: passwordConfirmation }), {
      succeed(account) {
        NativeShellHelpers.flushCookies();
        AccountServerActions.signedIn(account, AGENDA);
      },
      fail: (error) => AccountServerActions.resetPasswordChangeFailed(reasonOf(error)),
    }),

  changePassword: (change: { password: string; passwordConfirmation: string; currentPassword: string }) =>
    settle(
      put('change_password', {
        password: change.password,
        password_confirmation: change.passwordConfirmation,
        current_password: change.currentPassword,
      }),
      {
        succeed: AccountServerActions.updatedPassword,
        fail(error) {
          const reasons: Record<number, string> = {
            401: 'settings.your_password.input.error.invalid_current_password',
            422: 'validations.passwords.complexity',
          };
          AccountServerActions.updatePasswordFailed(reasons[statusOf(error) ?? 0] ?? 'errors.generic_error');
        },
      },
    ),

  /** Asks for a mail with a reset link. */
  resetPassword: (email: string) =>
    settleInPhases(
      'ACCOUNT_API_RESET_PASSWORD',
      () => RequestHelper.putJSON<{ message: string }>('/account/password_change_zeq', { email }),
      {
        succeed: ({ message }) => AccountServerActions.resetPassword(message),
        fail: (error) => AccountServerActions.resetPasswordFailed(reasonOf(error)),
      },
    ),

  changeConferenceSettings: (conference_call_settings: ConferenceCallSettings) =>
    settleInPhases(
      'ACCOUNT_API_CHANGE_CONFERENCE_CALL_SETTINGS',
      () => put('update', { account: { conference_call_settings } }),
      updated,
    ),

  /** How the account's meetings start: who may speak, and who may write. */
  changeModeratorMode: (conference_mode: ConferenceMode, chat: ChatMode) =>
    settle(
      put('update', {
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

  updateSecurity: (account: {
    conference_call_settings: { one_time_access_code: boolean };
    additional_security_type: number;
    conference_security_code: string | null;
  }) =>
    settleInPhases('ACCOUNT_API_SECURITY', () => put('update', { account }), {
      succeed: AccountServerActions.updateSecurity,
      fail(error) {
        errorReporter.sendError('api/Account#updateSecurity', error);
        AccountServerActions.updateSecurityError('errors.account.additional_security');
      },
    }),

  updateOtpEnabled: (otp_enabled: boolean) => settle(put('update', { account: { otp_enabled } }), updated),

  changeWaitingRoom: (waiting_room_allowed: boolean) =>
    settle(put('update', { waiting_room_allowed }), {
      succeed: AccountServerActions.receiveAccount,
      fail: generalError,
    }),

  changeConferenceInvites: (calendar_invites: boolean, sms_invites: boolean) =>
    settleInPhases('CHANGE_CONFERENCE_INVITES', () => put('update', { calendar_invites, sms_invites }), {
      succeed: AccountServerActions.changeConferenceInvites,
      fail: AccountServerActions.changeConferenceInvitesFailed,
    }),

  updateAvatar: (picture: File) => postPicture(picture),
  removeAvatar: () => postPicture(''),

  changePrimaryDialInNumbers: (dial_in_ids: readonly (number | string)[]) =>
    settle(put('change_dial_ins', { dial_in_ids }), {
      succeed: AccountServerActions.updatedPrimaryDialinNumber,
      fail: generalError,
    }),

  setCallMeNumber: (number_id: number | string | null) =>
    settleInPhases('UPDATE', () => put('set_callme_number', { number_id }), {
      succeed: AccountServerActions.updatedCallMeNumber,
      fail: generalError,
    }),

  getNewAccessCode: () =>
    settle(put('regenerate_access'), {
      succeed: AccountServerActions.updatedAccessCode,
      fail: AccountServerActions.updateAccessCodeFailed,
    }),

  getNewModeratorPin: () =>
    settle(put('regenerate_moderator'), {
      succeed: AccountServerActions.updatedModeratorPin,
      fail: AccountServerActions.updateModeratorPinFailed,
    }),

  /** The new state arrives with the next account document. */
  async pauseNotifications({ minutes, until }: NotificationPause): Promise<void> {
    const end = until === undefined ? undefined : new Date(until);
    if (minutes === undefined && !end) return;
    if ((minutes ?? 0) < 0 || (end && end.getTime() <= Date.now())) return;
    await settle(put('pause_notification', { minutes, until: end?.toISOString() }), { fail: generalError });
  },

  loadApiTokens: () => settle(RequestHelper.getJSON<AccountRecord>('/accounts/api_tokens/'), updated),
  createApiTokens: (client_id: string) =>
    settle(RequestHelper.postJSON<AccountRecord>('/accounts/api_tokens/', { client_id }), updated),
  deleteApiTokens: (id: number | string) =>
    settle(
      RequestHelper.deleteJSON<AccountRecord>(`/accounts/api_tokens/${encodeURIComponent(id)}`),
      updated,
    ),

  validatePublicUsername: (public_username: string) =>
    settleInPhases(
      'ACCOUNT_VALIDATE_PUBLIC_USERNAME',
      () => RequestHelper.putJSON('/account/validate_public_username', { public_username }),
      {
        succeed: AccountServerActions.validatePublicUsername,
        fail(error) {
          if (statusOf(error) !== 422) errorReporter.sendError('api/Account#validatePublicUsername', error);
          AccountServerActions.validatePublicUsernameError(reasonOf(error));
        },
      },
    ),

  async deleteAccount(): Promise<void> {
    AccountServerActions.requestStarting('DELETE_ACCOUNT');
    await settle(RequestHelper.getJSON('/beta/opt_out/'), {
      // The page starts anew: all that it holds is the deleted account's.
      succeed: () => RequestHelper.goToUrl('/'),
      fail(error) {
        errorReporter.sendError('api/Account#deleteAccount', error);
        AccountServerActions.deleteAccountError();
      },
    });
  },
};
