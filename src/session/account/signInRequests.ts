import { HttpStatus, LocalKeys } from '@/core/constants';
import { messageOf } from '@/core/errors';
import { NativeShellHelpers, Platform } from '@/core/platform';
import { isRefusal, QueryString, RequestHelper, refusalText, settle } from '@/core/requests';
import { Analytics } from '@/session/analytics';
import type { AccountRecord } from './AccountRecord';
import { AccountServerActions } from './AccountServerActions';
import type { AccountDomain, RedirectTarget } from './accountActionPayloads';
import { reported, statusOf } from './failure';
import { leaving } from './leaving';
import { phasesOf } from './phasesOf';

export interface NewAccount {
  readonly name: string;
  readonly email: string;
  readonly password?: string;
  readonly publicUsername?: string;
  readonly gdprConsentDate?: Date | string | null;
  /** A token in place of the password, after an outside provider has vouched for the person. */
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

/** Why a sign-in was refused, by the service's answer. */
const byStatus = (refused: string, otherwise: string) => (error: unknown) =>
  ({ 401: `errors.sign_in.${refused}`, 429: 'errors.sign_in.locked_out' })[statusOf(error) ?? 0] ?? otherwise;

/** Where somebody's own company signs them in, and then leads on to where they wanted from here. */
function leadingOn(form: string, place: RedirectTarget | false): string {
  if (typeof place !== 'string' || !URL.canParse(form)) return form;
  const key = new URL(form).searchParams.has('landing_url') ? 'landing_url' : 'redirectTo';
  return QueryString.createURL(form, { [key]: place });
}

const backToLogin = (error: unknown) =>
  RequestHelper.navigate(`/login?errors=${encodeURIComponent(refusalText(error))}`);

export const signInRequests = {
  get: () =>
    settle(() => RequestHelper.getJSON<AccountRecord | null>('/accounts/'), {
      ...phasesOf('ACCOUNT_API_GET'),
      succeed: (account) => AccountServerActions.receiveAccount(account ?? {}),
      reason: reported('get', 'errors.generic_error'),
      fail: () => AccountServerActions.loadAccountError(),
    }),

  findAccountDomainsByEmail: (email: string) =>
    settle(
      () =>
        RequestHelper.postJSON<{ domains: AccountDomain[] }>('/login/find_account_domains', {
          email,
        }),
      {
        ...phasesOf('RECEIVE_ACCOUNT_DOMAINS'),
        succeed: ({ domains }) => AccountServerActions.receiveAccountDomains(email, domains),
        reason: reported('signInByEmail', 'errors.sign_in.request_failure'),
        fail: AccountServerActions.receiveAccountError,
      },
    ),

  signUp(account: NewAccount, redirectTo: RedirectTarget | false = false) {
    const { starting, done } = phasesOf('ACCOUNT_API_SIGN_UP');
    const send = () =>
      RequestHelper.putJSON<AccountRecord>('/account/alternative_signup/', {
        name: account.name,
        email: account.email,
        password: account.password,
        public_username: account.publicUsername,
        time_zone_offset: -60 * new Date().getTimezoneOffset(),
        gdpr_consent_date: account.gdprConsentDate,
        auth_token: account.authToken,
      });
    return settle(send, {
      starting,
      succeed(answer) {
        Analytics.sendFormSubmit('Sign Up');
        Analytics.sendSignup();
        NativeShellHelpers.flushCookies();
        AccountServerActions.signedIn(answer, redirectTo);
      },
      reason: (error) =>
        statusOf(error) === 422
          ? { message: messageOf(error) }
          : reported('signUp', 'errors.sign_up.request_failure')(error),
      fail(reason) {
        AccountServerActions.receiveAccountError(reason);
        // After a success the page goes on elsewhere, and its button keeps waiting until then.
        done();
      },
    });
  },

  signIn(username: string, password: string, rememberMe = false, redirectTo: RedirectTarget | false = false) {
    const { starting, done } = phasesOf('ACCOUNT_API_SIGN_IN');
    const login = { username, password, remember_me: rememberMe };
    return settle(() => RequestHelper.putJSON<AccountRecord>('/login/login_page', login), {
      starting,
      succeed(answer) {
        Analytics.sendFormSubmit('Login');
        Analytics.sendLogin();
        NativeShellHelpers.flushCookies();
        AccountServerActions.signedIn(answer, redirectTo);
      },
      reason: reported(
        'signIn',
        byStatus('authentication_failure', 'errors.sign_in.request_failure'),
        [302, 401, 429],
      ),
      fail(reason, error) {
        if (statusOf(error) === 302)
          RequestHelper.goToUrl(leadingOn(messageOf(error).split(' ').at(-1) ?? '/', redirectTo));
        else AccountServerActions.receiveAccountError(reason);
        done();
      },
    });
  },

  /** Confirms a mailed one-time code, or has a new one mailed; only an accepted code signs in. */
  otpHandler(otp: OtpRequest) {
    const { starting, done } = phasesOf('ACCOUNT_API_VERIFY_OTP');
    const send = () => RequestHelper.putJSON<AccountRecord & { status?: string }>('/login/index', { otp });
    return settle(send, {
      starting,
      succeed(answer) {
        const new_otp = 'generate_new_otp' in otp || answer.status === 'created';
        AccountServerActions.requestDone('ACCOUNT_API_VERIFY_OTP', { new_otp });
        if (!new_otp && 'code' in otp) AccountServerActions.otpHandler(answer, otp.redirectTo);
      },
      reason: reported(
        'otpHandler',
        byStatus('otp_incorrect_or_expired', 'errors.otp_handler.request_failure'),
        [401, 429],
      ),
      fail(reason) {
        done();
        AccountServerActions.receiveAccountError(reason);
      },
    });
  },

  /** Whether a meeting's access code is good. Without an answer it isn't called wrong. */
  verifyPin: (pin: string) =>
    settle(() => RequestHelper.putJSON('/login/verify_pin', { pin }), {
      ...phasesOf('ACCOUNT_API_VERIFY_PIN'),
      succeed: AccountServerActions.verifyPin,
      reason: (error) => (isRefusal(error) ? 'errors.verify_pin.get' : 'errors.generic_error'),
      fail: AccountServerActions.verifyPinFailed,
    }),

  /** Ends the session and starts the client anew as a guest; `skipReload` leaves the page to the caller. */
  signOut(skipReload = false) {
    const { starting, done } = phasesOf('ACCOUNT_API_SIGN_OUT');
    const send = () =>
      Platform.isIOSApp()
        ? RequestHelper.getJSON('/login/logout', null, {}, { changes: true })
        : RequestHelper.post('/login/logout');
    return settle(() => leaving(send(), HttpStatus.UNAUTHORIZED), {
      starting,
      succeed() {
        if (Platform.isPhoneShell()) {
          NativeShellHelpers.flushCookies();
          Platform.clearLocalValue(LocalKeys.PERSISTED_API_URL_KEY);
        }
        if (!skipReload) RequestHelper.goToUrl('/');
        // What the caller asks next is nobody's: in this account's name it would be refused.
        else RequestHelper.setAccountId(undefined);
      },
      reason: refusalText,
      fail(reason) {
        AccountServerActions.signOutFailed(reason);
        done();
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
