import { SESSION_FLAG_VALUES, SessionKeys } from '@/core/constants';
import type { Page } from './page';
import type { StorageArea } from './StorageArea';

/**
 * One source of a page's frame-ancestors, as "https://www.example.com" or "https://*.example.com". To browsers "http:"
 * means the encrypted page as well.
 */
function matches(source: string, page: URL): boolean {
  const { protocol, hostname, port, origin } = page;
  const secure = source.replace(/^http:/, 'https:');
  if (protocol === 'https:' && secure !== source) return matches(secure, page);
  if (!source.includes('//*.')) return URL.canParse(source) && new URL(source).origin === origin;
  const wanted = source.replace('//*.', '//');
  if (!URL.canParse(wanted)) return false;
  const below = new URL(wanted);
  return below.protocol === protocol && below.port === port && hostname.endsWith(`.${below.hostname}`);
}

/** The page around the client: the one that shows it in a frame, or that opened its window. */
export class HostPage {
  readonly #page: Page;
  readonly #session: StorageArea;

  constructor(page: Page, session: StorageArea) {
    this.#page = page;
    this.#session = session;
  }

  get isFrame(): boolean {
    return this.#page.parent !== this.#page.self;
  }
  get window(): Window | null {
    const { parent, opener } = this.#page;
    if (this.isFrame) return parent;
    return opener && !opener.closed ? opener : null;
  }

  /** Whether pages of this origin may embed the client: the same ones whose frames the service's policy admits. */
  allows(origin: string | null | undefined): origin is string {
    if (!origin || !URL.canParse(origin)) return false;
    return (
      origin === this.#page.location.origin ||
      this.#sources.some((source) => matches(source, new URL(origin)))
    );
  }

  /** Whether there is a page that can take something over: not one that has gone and left its popup behind. */
  isThere(): boolean {
    return (
      this.window !== null && this.origin !== undefined && !this.#session.get(SessionKeys.SDK_LEFT_BEHIND)
    );
  }
  setLeftBehind(isLeft: boolean): void {
    if (isLeft) this.#session.set(SessionKeys.SDK_LEFT_BEHIND, SESSION_FLAG_VALUES.TRUE);
    else this.#session.remove(SessionKeys.SDK_LEFT_BEHIND);
  }
  wasLeftBehind(): boolean {
    return this.#session.get(SessionKeys.SDK_LEFT_BEHIND) !== null;
  }

  /** An origin from which that page has just spoken. */
  remember(origin: string): void {
    if (origin !== this.#page.location.origin && origin !== this.#session.get(SessionKeys.SDK_HOST))
      this.#session.set(SessionKeys.SDK_HOST, origin);
  }

  /**
   * Where that page comes from. After a sign-in or a redirect the referrer is a page of ours, so what was found first
   * is kept.
   */
  get origin(): string | undefined {
    const { location, document } = this.#page;
    if (this.#isOurs()) return location.origin;
    const ancestor = this.isFrame ? location.ancestorOrigins?.[0] : undefined;
    if (ancestor) return this.allows(ancestor) ? ancestor : undefined;
    const referrer = URL.canParse(document?.referrer) ? new URL(document.referrer).origin : null;
    const kept = this.#session.get(SessionKeys.SDK_HOST);
    const found = [referrer, kept].find((one) => one !== location.origin && this.allows(one));
    if (found) this.remember(found);
    return found ?? undefined;
  }

  /**
   * Whether a site that may embed the client has opened this page, so that what its address asks for is that site's wish.
   * No link can claim that: browsers name the page before. Without a name a frame stands for it, which no other site gets.
   */
  hasOpenedPage(): boolean {
    const { location, document } = this.#page;
    if (!URL.canParse(document?.referrer)) return this.isFrame;
    const { origin } = new URL(document.referrer);
    return origin !== location.origin && this.allows(origin);
  }

  /** Whether people came from a site that may not embed the client, as far as it says so. */
  isStranger(): boolean {
    const { location, document } = this.#page;
    if (this.isFrame || this.origin !== undefined) return false;
    return URL.canParse(document?.referrer) && new URL(document.referrer).origin !== location.origin;
  }

  /**
   * Tells that page something, and no other: the browser delivers only to the origin that is named. A page that keeps
   * its address from us is looked for at each one that may embed the client.
   */
  tell(data: object): void {
    const { window } = this;
    if (!window) return;
    const { origin } = this;
    const origins = origin ? [origin] : this.#sources.filter((source) => !source.includes('*'));
    for (const one of origins) window.postMessage(data, one);
  }

  get #sources(): readonly string[] {
    return (this.#page.frameAncestors ?? '').split(' ').filter(Boolean);
  }
  #isOurs(): boolean {
    try {
      return this.window?.location.origin === this.#page.location.origin;
    } catch {
      return false;
    }
  }
}
