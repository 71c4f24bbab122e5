import { Paths, SessionKeys } from '@/core/constants';
import type { Nothing } from '@/core/dispatcher';
import { BrandStyles } from './BrandStyles';
import { stringifyQuery, withMark } from './queryText';
import { Windows } from './Windows';

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    /** The page that embeds the client takes these two ways itself. */
    NAVIGATE_TO_CALL: { accessCode: string | number; params?: object | null };
    NAVIGATE_TO_SCHEDULE: { id?: string | number; params: object };
    /** Another service answers from now on; the push connection follows. */
    API_BASE_CHANGED: Nothing;
  }
}

interface SingleSignOn {
  accountId: string | number;
  onetimeToken?: string | null;
  loginTokenPublicKey?: string | null;
}

/** The one object through which the client talks to its service and moves between pages. */
export class RequestClient extends Windows {
  /** The manifest names files that lie beside this page, whichever service answers. */
  readonly #styles = new BrandStyles(this.page, (path) => this.getJSON(this.page.location.origin + path));
  /** Whether meetings open in windows of their own; the feature flags say so. */
  opensMeetingsInWindows: () => boolean = () => false;

  /** Whether this wish is passed on to the embedding page; otherwise the client follows it itself. */
  isHeardByHost: (wish: 'NAVIGATE_TO_CALL' | 'NAVIGATE_TO_SCHEDULE') => boolean = () => false;

  /** False: the embedding page took it over. */
  goToSchedule(
    path: string,
    { id, ...params }: { id?: string | number; [name: string]: unknown } = {},
  ): boolean {
    const intercepts = this.platform.isSdkEnabled() && this.platform.getScheduleAction() === 'intercept';
    if (intercepts && path === Paths.SCHEDULE && this.isHeardByHost('NAVIGATE_TO_SCHEDULE')) {
      this.dispatcher.dispatch({ type: 'NAVIGATE_TO_SCHEDULE', ...(id !== undefined && { id }), params });
      return false;
    }
    this.navigate({ pathname: path, search: stringifyQuery({ id, ...params }, 'indices') });
    return true;
  }

  goToCall(accessCode: string | number, params?: object | null): void {
    const action = this.platform.isSdkEnabled() ? this.platform.getMeetingAction() : 'auto';
    if (action === 'intercept' && this.isHeardByHost('NAVIGATE_TO_CALL')) {
      this.dispatcher.dispatch({ type: 'NAVIGATE_TO_CALL', accessCode, params: params ?? null });
      return;
    }
    const isPhoneBrowser = this.platform.isMobileOrTablet() && !this.platform.isNativeApp();
    if (!isPhoneBrowser) this.platform.setSkipAppModal();
    const path = this.getCallUrl(accessCode);
    this.leadTo(path);
    const isThere = this.pathMatch(path, true) || this.pathMatch(`${path}/`);
    if (isThere) this.#updateCall(params);
    else this.#openCall(path + withMark(stringifyQuery(params)), action === 'popup');
  }

  #openCall(target: string, inWindow: boolean): void {
    const isWanted = this.opensMeetingsInWindows() && !this.platform.isMobileOrTablet();
    const opens = inWindow || isWanted ? this.platform.setAutoClose(inWindow) : false;
    const window = opens ? this.openWindow(target) : null;
    // The new window has its copy; this one must not close itself after a later meeting.
    if (opens) this.platform.clearSessionValue(SessionKeys.OPENED_IN_NEW_WINDOW);
    if (window) this.platform.clearSessionValue(SessionKeys.LED_TO);
    // Browsers open none when the press was a while ago, or none at all. The desktop shell doesn't say that it did.
    if (!window && !(opens && this.platform.isDesktopShell())) this.navigate(target);
  }

  /** Already in that meeting: its page hears "goToCall" and reads the address again. */
  #updateCall(params?: object | null): void {
    const address = this.address;
    for (const [key, value] of Object.entries(params ?? {})) address.searchParams.set(key, String(value));
    if (this.page.phoneShell) this.page.location.hash = `#${address.pathname}${address.search}`;
    else this.page.history.pushState(this.page.history.state, '', address.href);
    this.page.dispatchEvent(new this.page.Event('goToCall'));
  }

  setApiUrl(subdomain: string, domain: string): Promise<void> {
    return this.setApiUrlWithUrl(`https://${subdomain.trim()}.${domain.trim()}`);
  }

  /** Changes the service. Fails for an address that is none of this service's. */
  async setApiUrlWithUrl(url: string | URL): Promise<void> {
    if (!this.isServiceUrl(url)) throw new Error('The address does not belong to this service.');
    const before = this.origin;
    const base = new URL(url).origin;
    this.page.apiUrl = base;
    this.platform.setSessionValue(SessionKeys.API_URL, base);
    if (base === before) return;
    this.updateCssVars(base);
    await this.refreshCsrfToken();
    this.dispatcher.dispatch({ type: 'API_BASE_CHANGED' });
    void this.updateCssSheet();
  }

  /** Goes back to the service of the last visit. */
  async restoreApiUrl(): Promise<void> {
    const stored = this.storedApiUrl;
    if (!stored) return;
    if (!this.isServiceUrl(stored)) return this.forgetApiUrl();
    this.platform.clearSessionValue(SessionKeys.API_URL);
    await this.setApiUrlWithUrl(stored);
  }

  updateCssVars(base: string): void {
    this.#styles.updateVariables(base, () => this.dispatcher.dispatch({ type: 'RECEIVE_THEME_OPTIONS' }));
  }
  updateCssSheet(): Promise<void> {
    return this.#styles.updateSheets(this.serverPage);
  }
  lookupEmbeddedCss(href: string): string | undefined {
    return this.#styles.lookup(href);
  }

  /** Where the phone app takes over a sign-in and comes back to this page. */
  generateSSOUrl({ accountId, onetimeToken, loginTokenPublicKey }: SingleSignOn): string {
    const { origin, pathname, search } = this.page.location;
    const query = new URLSearchParams({ host_id: String(accountId) });
    if (onetimeToken) query.set('onetime_token', onetimeToken);
    if (loginTokenPublicKey) query.set('login_token_public_key', loginTokenPublicKey);
    query.set('redirect_url', pathname + search);
    return `${origin}/mobile_auth?${query}`;
  }
  generateSSODeeplink(
    { isGuest, ...signOn }: SingleSignOn & { isGuest: boolean },
    appLinkHost: string,
  ): string {
    const link = new URL(`https://${appLinkHost}`);
    link.searchParams.set('$canonical_url', isGuest ? this.page.location.href : this.generateSSOUrl(signOn));
    return link.href;
  }
}

export const RequestHelper = new RequestClient();
