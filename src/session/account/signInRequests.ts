import { LocalKeys } from '@/core/constants';
import type { Listener } from '@/core/dispatcher';
import { errorReporter, messageOf } from '@/core/errors';
import { NativeShellHelpers, Platform } from '@/core/platform';
import { QueryString, RequestHelper } from '@/core/requests';
import { Analytics } from '@/session/analytics';
import { settle } from '../settle';
import { AccountChannel, type AccountMessages } from './AccountChannel';
import type { AccountRecord } from './AccountRecord';
import { AccountServerActions } from './AccountServerActions';
import type { AccountDomain, RedirectTarget } from './accountActionPayloads';
import { isRefusal, reasonOf, statusOf } from './failure';
import { settleInPhases } from './settleInPhases';

export interface NewAccount {
  readonly name: string;
  readonly email: string;
  readonly password?: string;
  readonly publicUsername?: string;
  readonly gdprConsentDate?: Date | string | null;
  /** Stands in for the password after an outside provider has vouched for the person. */
  readonly authToken?: string | undefined;
}

export type OtpRequest =
  | { readonly code: string; readonly redirectTo?: RedirectTarget | false }
  | { readonly generate_new_otp: true };

export interface SsoLogin {
  readonly loginTokenPublicKey?: string;
  readonly redirectUrl?: string;
  readonly hostId?: number | string;
  readonly rememberMe?: boolean | number | string;
  readonly onetimeToken?: string;
  readonly mobileAuth?: boolean;
}

/** What the page in the in-app browser posts when the person has signed in there. */
interface SsoMessage {
  readonly host: string;
  readonly login_token_public_key?: string;
  readonly redirect_url: string;
  readonly host_id: number;
  readonly remember_me?: boolean;
  readonly onetime_token?: string;
}

const onUpdate: Listener<AccountMessages, 'UPDATE'> = ({ data }) => AccountServerActions.updateAccount(data);
const onAvatarError: Listener<AccountMessages, 'avatar_error'> = ({ error }) =>
  AccountServerActions.updateAvatarError(error);

const backToLogin = (error: unknown) =>
  RequestHelper.navigate(`/login?errors=${encodeURIComponent(messageOf(error))}`);

export const signInRequests = {
  get: () =>
    settleInPhases('ACCOUNT_API_GET', () => RequestHelper.getJSON<AccountRecord | null>('/accounts/'), {
      succeed: (account) => AccountServerActions.receiveAccount(account ?? {}),
      fail(error) {
        errorReporter.sendError('api/Account#get', error);
        AccountServerActions.loadAccountError();
      },
    }),

  subscribe(account_token: string): void {
    AccountChannel.on('UPDATE', onUpdate).on('avatar_error', onAvatarError);
    AccountChannel.subscribe({ account_token });
  },
  unsubscribe(): void {
    AccountChannel.off('UPDATE', onUpdate).off('avatar_error', onAvatarError);
    AccountChannel.unsubscribe();
  },

  findAccountDomainsByEmail: (email: string) =>
    settleInPhases(
      'RECEIVE_ACCOUNT_DOMAINS',
      () =>
        RequestHelper.postJSON<{ domains: AccountDomain[] }>('/login/find_account_domains', {
          email,
        }),
      {
        succeed: ({ domains }) => AccountServerActions.receiveAccountDomains(email, domains),
        fail(error) {
          errorReporter.sendError('api/Account#signInByEmail', error);
          AccountServerActions.receiveAccountError('errors.sign_in.request_failure');
        },
      },
    ),

  async signUp(account: NewAccount, redirectTo: RedirectTarget | false = false): Promise<void> {
    AccountServerActions.requestStarting('ACCOUNT_API_SIGN_UP');
    const request = RequestHelper.putJSON<AccountRecord>('/account/alternative_signup/', {
      name: account.name,
      email: account.email,
      password: account.password,
      public_username: account.publicUsername,
      time_zone_offset: -60 * new Date().getTimezoneOffset(),
      gdpr_consent_date: account.gdprConsentDate,
      auth_token: account.authToken,
    });
    await settle(request, {
      succeed(answer) {
        Analytics.sendFormSubmit('Sign Up');
        Analytics.sendSignup();
        NativeShellHelpers.flushCookies();
        AccountServerActions.signedIn(answer, redirectTo);
      },
      fail(error) {
        if (statusOf(error) === 422) AccountServerActions.receiveAccountError({ message: messageOf(error) });
        else {
          errorReporter.sendError('api/Account#signUp', error);
          AccountServerActions.receiveAccountError('errors.sign_up.request_failure');
        }
        // After a success the page goes on elsewhere, and its button keeps waiting until then.
        AccountServerActions.requestDone('ACCOUNT_API_SIGN_UP');
      },
    });
  },

  async signIn(
    username: string,
    password: string,
    rememberMe = false,
    redirectTo: RedirectTarget | false = false,
  ): Promise<void> {
    AccountServerActions.requestStarting('ACCOUNT_API_SIGN_IN');
    const request = RequestHelper.putJSON<AccountRecord>('/login/login_page', {
      username,
      password,
      remember_me: rememberMe,
    });
    await settle(request, {
      succeed(answer) {
        Analytics.sendFormSubmit('Login');
        Analytics.sendLogin();
        NativeShellHelpers.flushCookies();
        AccountServerActions.signedIn(answer, redirectTo);
      },
      fail(error) {
        const status = statusOf(error);
        if (status === 302) RequestHelper.goToUrl(messageOf(error).split(' ').at(-1) ?? '/');
        else if (status === 401)
          AccountServerActions.receiveAccountError('errors.sign_in.authentication_failure');
        else if (status === 429) AccountServerActions.receiveAccountError('errors.sign_in.locked_out');
        else {
          errorReporter.sendError('api/Account#signIn', error);
          AccountServerActions.receiveAccountError('errors.sign_in.request_failure');
        }
        AccountServerActions.requestDone('ACCOUNT_API_SIGN_IN');
      },
    });
  },

  /** Confirms a mailed one-time code, or has a new one mailed; only an accepted code signs in. */
  async otpHandler(otp: OtpRequest): Promise<void> {
    AccountServerActions.requestStarting('ACCOUNT_API_VERIFY_OTP');
    const request = RequestHelper.putJSON<AccountRecord & { status?: string }>('/login/index', { otp });
    await settle(request, {
      succeed(answer) {
        const new_otp = 'generate_new_otp' in otp || answer.status === 'created';
        AccountServerActions.requestDone('ACCOUNT_API_VERIFY_OTP', { new_otp });
        if (!new_otp && 'code' in otp) AccountServerActions.otpHandler(answer, otp.redirectTo);
      },
      fail(error) {
        AccountServerActions.requestDone('ACCOUNT_API_VERIFY_OTP');
        if (statusOf(error) === 401)
          AccountServerActions.receiveAccountError('errors.sign_in.otp_incorrect_or_expired');
        else if (statusOf(error) === 429)
          AccountServerActions.receiveAccountError('errors.sign_in.locked_out');
        else {
          errorReporter.sendError('api/Account#otpHandler', error);
          AccountServerActions.receiveAccountError('errors.otp_handler.request_failure');
        }
      },
    });
  },

  /** Whether a meeting's access code is good. Without an answer it isn't called wrong. */
  verifyPin: (pin: string) =>
    settleInPhases('ACCOUNT_API_VERIFY_PIN', () => RequestHelper.putJSON('/login/verify_pin', { pin }), {
      succeed: () => AccountServerActions.verifyPin(),
      fail: (error) =>
        AccountServerActions.verifyPinFailed(
          isRefusal(error) ? 'errors.verify_pin.get' : 'errors.generic_error',
        ),
    }),

  /** Ends the session and starts the client anew as a guest; `skipReload` leaves the page to the caller. */
  async signOut(skipReload = false): Promise<void> {
    AccountServerActions.requestStarting('ACCOUNT_API_SIGN_OUT');
    const request = Platform.isIOSApp()
      ? RequestHelper.getJSON('/login/logout')
      : RequestHelper.post('/login/logout');
    await settle(request, {
      succeed() {
        if (Platform.isPhoneShell()) {
          NativeShellHelpers.flushCookies();
          Platform.clearLocalValue(LocalKeys.PERSISTED_API_URL_KEY);
        }
        if (!skipReload) RequestHelper.goToUrl('/');
      },
      fail(error) {
        AccountServerActions.signOutFailed(reasonOf(error));
        AccountServerActions.requestDone('ACCOUNT_API_SIGN_OUT');
      },
    });
  },

  /** Signs in with a token that another client of the same person was given. */
  ssoLogin: (login: SsoLogin): Promise<unknown> =>
    RequestHelper.postJSON('/auth/ajax', {
      login_token_public_key: login.loginTokenPublicKey,
      redirect_url: login.redirectUrl,
      host_id: login.hostId,
      remember_me: login.rememberMe ? 1 : 0,
      onetime_token: login.onetimeToken,
      mobile_auth: login.mobileAuth,
    }),

  /** Single sign-on of the phone app: the person signs in on the company's page in the in-app browser. */
  ssoIAP(site: { mobileAppLoginRedirectURL: string; redirectUri: string }): void {
    const url = QueryString.createURL(site.mobileAppLoginRedirectURL, { redirect_uri: site.redirectUri });
    RequestHelper.openWindowAndListenForMessages(url, '_blank', '', async (message: SsoMessage) => {
      try {
        await RequestHelper.setApiUrlWithUrl(message.host);
        await signInRequests.ssoLogin({
          loginTokenPublicKey: message.login_token_public_key,
          redirectUrl: message.redirect_url,
          hostId: message.host_id,
          rememberMe: message.remember_me,
          onetimeToken: message.onetime_token,
          mobileAuth: true,
        });
        RequestHelper.goToUrl(message.redirect_url);
      } catch (error) {
        backToLogin(error);
      }
    });
  },
};
