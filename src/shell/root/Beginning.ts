import { LocalKeys, Paths } from '@/core/constants';
import { Emitter } from '@/core/dispatcher';
import { Logger } from '@/core/errors';
import { FeatureActions, Features } from '@/core/features';
import { NativeShellHelpers, Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { Account, type RedirectTarget } from '@/session/account';
import { Organization, OrganizationAPI } from '@/session/organization';
import { Session } from '@/session/session';
import { Site } from '@/session/site';
import { embeddingQuery } from '../start/followEmbedding';
import { companyHome, followCompanyColors, livesElsewhere, oauthPath } from './companyHome';
import { requestInitialData, resetInitialData, switchDebugLogging } from './initialData';

interface LoadEvents {
  CHANGE: [];
  LOAD_ERROR_EVENT: [error?: unknown];
}

/** "redirecting": the browser is on its way to the company's own host. */
export type Phase = 'loading' | 'ready' | 'failed' | 'redirecting';

/** People of another company may sign in here too: its colours come with its name. */
async function showOwnCompany(): Promise<void> {
  const companyHere = () => (Organization.loaded() ? Organization.get('id') : undefined);
  const before = companyHere();
  await OrganizationAPI.get();
  if (companyHere() !== before) RequestHelper.updateCssVars(RequestHelper.getApiUrl());
}

/**
 * Brings the client to where its screens can show: asks who is here and where, moves to the company's own host,
 * and goes on after each sign-in and sign-out.
 */
export class ClientBeginning extends Emitter<{ CHANGE: [] }> {
  #phase: Phase = 'loading';
  #isStarted = false;
  /** A link that opened the phone app says where to go: the move to its company's host must not lead elsewhere. */
  #isLed = false;
  /** The company that the phone app has moved to. News of it move nobody again. */
  #movedTo: string | undefined;

  phase = (): Phase => this.#phase;

  /** Once for the page's life. */
  start(): void {
    if (this.#isStarted) return;
    this.#isStarted = true;
    const stores = [Account, Site, Organization, Session, Features] as unknown as Emitter<LoadEvents>[];
    // First, so that nothing shows for a moment before the page leaves.
    Organization.on('CHANGE', () => void this.#goHome().catch(this.#fail));
    for (const store of stores) store.on('CHANGE', this.#follow).on('LOAD_ERROR_EVENT', this.#fail);
    Features.on('CHANGE', switchDebugLogging);
    Account.on('SIGN_IN_EVENT', this.#signedIn).on('SIGN_OUT_EVENT', this.#signedOut);
    this.#ask().catch(this.#fail);
  }

  async #ask(): Promise<void> {
    // In another site's frame, Safari had the page delivered without cookies: its token is nobody's.
    const isStale = Platform.isIframe() && Platform.isSafari();
    if (Platform.isDesktopShell() || isStale) await RequestHelper.refreshCsrfToken();
    else await RequestHelper.loadCsrfToken();
    const link = Platform.isPhoneShell() ? await NativeShellHelpers.onDeepLink() : undefined;
    if (!link || !RequestHelper.isServiceUrl(link)) return requestInitialData();
    this.#isLed = true;
    await RequestHelper.setApiUrlWithUrl(link);
    requestInitialData();
    RequestHelper.navigate(link.pathname + link.search);
  }

  readonly #follow = () => {
    const isKnown = Account.isLoaded() && Site.isLoaded() && Organization.loaded() && Session.loaded();
    // Later on, a list of features that is asked for anew takes no screen away.
    if (isKnown && (Features.loaded() || this.#phase === 'ready')) this.#become('ready');
    else if (this.#phase === 'ready') this.#become('loading');
  };

  /** Only the first load decides whether there is anything to show. */
  readonly #fail = (error?: unknown) => {
    Logger.error('The client could not load what it starts with.', error);
    if (this.#phase === 'loading') this.#become('failed');
  };

  readonly #signedIn = ({
    account,
    redirectTo,
  }: {
    account: { otp_required?: boolean };
    redirectTo?: RedirectTarget | false;
  }) => {
    // Whoever signs in anew owes nothing.
    Platform.local.remove(LocalKeys.SIGN_OUT_OWED);
    if (account.otp_required) return;
    void FeatureActions.index();
    void showOwnCompany();
    const authorize = oauthPath();
    if (authorize) RequestHelper.goToUrl(authorize);
    else if (redirectTo) RequestHelper.navigate(redirectTo);
    // The sign-in pages wait for an application as long as the session lasts, also for one that people have turned from.
    else if (Session.loaded() && Session.get('oauth') && RequestHelper.pathMatch(Paths.LOGIN))
      RequestHelper.navigate(Paths.DASHBOARD);
  };

  readonly #signedOut = () => {
    resetInitialData();
    requestInitialData();
  };

  /** Each company has a host of its own: the browser goes there, the phone app asks there from now on. */
  async #goHome(): Promise<void> {
    if (!Organization.loaded()) return;
    const isLed = this.#isLed;
    this.#isLed = false;
    followCompanyColors();
    const home = companyHome();
    const host = Platform.isPhoneShell() ? RequestHelper.getHost() : location.hostname;
    if (!home || !livesElsewhere(host)) return;
    if (!Platform.isPhoneShell()) {
      this.#become('redirecting');
      RequestHelper.goToUrl(home.origin + (oauthPath() ?? embeddingQuery()));
      return;
    }
    if (this.#movedTo === home.origin) return;
    this.#movedTo = home.origin;
    // Otherwise this service answers for all of its companies.
    if (RequestHelper.isServiceUrl(home)) {
      resetInitialData();
      await RequestHelper.setApiUrlWithUrl(home);
      requestInitialData();
    }
    if (!isLed) RequestHelper.navigate(Paths.LOGIN_FORM);
  }

  #become(phase: Phase): void {
    if (phase === this.#phase || this.#phase === 'redirecting') return;
    this.#phase = phase;
    this.emit('CHANGE');
  }
}

export const Beginning = new ClientBeginning();
