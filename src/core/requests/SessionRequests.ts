import { delay } from 'es-toolkit';
import { HttpStatus, LocalKeys, SessionKeys } from '@/core/constants';
import { HttpRequests } from './HttpRequests';
import { isRequestError } from './RequestError';

const RELOAD_MS = 1000;
const EXPIRED_RELOAD_MS = 250;
/** For a service that doesn't answer; the last reload goes back to the one that the start page names. */
const MOST_RELOADS = 4;

/** The CSRF token, and whether the session still lives. */
export class SessionRequests extends HttpRequests {
  #loading: Promise<void> | undefined;
  #isStarted = false;
  /** The service's root page, read with the token; it names the brand's style sheets. */
  protected serverPage: Document | undefined;

  setCsrfToken(token: string | undefined): void {
    this.token = token;
  }

  /** The page that the service itself delivered brings the first token along. */
  loadCsrfToken(): Promise<void> {
    const isFirst = !this.token && !this.#isStarted;
    this.#isStarted = true;
    if (isFirst && this.origin === this.page.location?.origin) this.#take(this.page.document);
    return this.token ? Promise.resolve() : this.#loadToken();
  }

  #loadToken(): Promise<void> {
    this.#loading ??= this.#readToken().finally(() => {
      this.#loading = undefined;
    });
    return this.#loading;
  }

  protected async renewToken(refused: string | undefined): Promise<boolean> {
    if (this.token === refused) await this.#loadToken().catch(() => undefined);
    return this.token !== undefined && this.token !== refused;
  }

  async #readToken(): Promise<void> {
    const from = this.origin;
    const reading = this.get<string>(`${this.getApiUrl()}/`, null, { jsonResp: false });
    const text = await reading.catch((error) => {
      if (from === this.origin) throw error;
    });
    // The API base has changed meanwhile: this token is another service's.
    if (from !== this.origin) return this.#readToken();
    this.#take(new this.page.DOMParser().parseFromString(text ?? '', 'text/html'));
  }

  #take(page: Document | undefined): void {
    this.serverPage = page;
    const meta = page?.querySelector('meta[name="csrf-token"]');
    this.setCsrfToken(meta?.getAttribute('content') || undefined);
    // The start page's own service says nothing about the stored one.
    if (!this.storedApiUrl || this.storedApiUrl === this.origin)
      this.platform.clearSessionValue(SessionKeys.API_URL_RELOADS);
  }

  protected get storedApiUrl(): string | null {
    return (
      this.platform.getSessionValue(SessionKeys.API_URL) ??
      this.platform.getLocalValue(LocalKeys.PERSISTED_API_URL_KEY)
    );
  }
  protected forgetApiUrl(): void {
    this.platform.clearSessionValue(SessionKeys.API_URL);
    this.platform.clearLocalValue(LocalKeys.PERSISTED_API_URL_KEY);
  }

  /**
   * Loads the token anew. A service that doesn't answer costs a few reloads, then the stored API base; when even
   * the start page's own is silent, this fails.
   */
  async refreshCsrfToken(): Promise<void> {
    this.setCsrfToken(undefined);
    this.#isStarted = true;
    try {
      await this.loadCsrfToken();
    } catch (error) {
      const reloads = Number(this.platform.getSessionValue(SessionKeys.API_URL_RELOADS, '0')) + 1;
      if (reloads > MOST_RELOADS) throw error;
      if (reloads === MOST_RELOADS) this.forgetApiUrl();
      this.platform.setSessionValue(SessionKeys.API_URL_RELOADS, String(reloads));
      await delay(RELOAD_MS);
      this.page.location.reload();
    }
  }

  /** Keeps the session alive. It never fails; a session that has ended reloads the page. */
  async validateAccountSession(): Promise<unknown> {
    try {
      return await this.post('/accounts/ping');
    } catch (error) {
      if (!isRequestError(error, HttpStatus.UNAUTHORIZED)) return undefined;
      if (this.platform.isSdkEnabled()) this.dispatcher.dispatch({ type: 'REQUEST_UNAUTHORIZED', sdk: true });
      setTimeout(() => this.page.location.reload(), EXPIRED_RELOAD_MS);
      return undefined;
    }
  }
}
