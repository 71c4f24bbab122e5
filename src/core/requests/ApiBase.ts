import { type ActionDispatcher, Dispatcher } from '@/core/dispatcher';
import { type Page, Platform, PlatformFacts, page as thisPage } from '@/core/platform';

/** The address of the service that answers, and what may become it. */
export class ApiBase {
  protected readonly page: Page;
  protected readonly platform: PlatformFacts;
  protected readonly dispatcher: ActionDispatcher;
  /** What the start page gave. */
  readonly #given: string;

  constructor(page: Page = thisPage, dispatcher: ActionDispatcher = Dispatcher) {
    this.page = page;
    this.platform = page === thisPage ? Platform : new PlatformFacts(page);
    this.dispatcher = dispatcher;
    this.#given = URL.canParse(page.apiUrl ?? '') ? new URL(page.apiUrl!).origin : '';
  }

  /** The service's origin; empty means the page's own. */
  getApiUrl(): string {
    return this.page.apiUrl ?? '';
  }

  prefixApiUrl(url: string): string {
    return /^http/i.test(url) ? url : this.getApiUrl() + url;
  }

  /** An address to show or copy. */
  getFullUrl(path: string): string {
    return this.origin + path;
  }

  getHost(): string {
    return new URL(this.origin).host;
  }

  /**
   * Whether an address belongs to this service: the page's own origin, the one that the start page named, or one
   * under the deployment's service domains by https. Passwords go to the API base, so no other may become it.
   */
  isServiceUrl(url: string | URL): boolean {
    if (!URL.canParse(String(url))) return false;
    const { origin, protocol, hostname } = new URL(url);
    if (protocol !== 'https:' && protocol !== 'http:') return false;
    if (origin === this.page.location?.origin || origin === this.#given) return true;
    const domains = this.platform.deployment.serviceDomains ?? [];
    return protocol === 'https:' && domains.some((it) => hostname === it || hostname.endsWith(`.${it}`));
  }

  protected get origin(): string {
    return this.getApiUrl() || (this.page.location?.origin ?? 'http://localhost');
  }
}
