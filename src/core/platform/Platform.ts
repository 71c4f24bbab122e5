/*
 * Adds to the facts about device and shell what depends on the page's storages, its deployment and
 * the page around it. Choices of an embedding host are kept in the session storage, so they
 * survive a reload of the same tab; their setters ignore unknown values and their getters fall
 * back to a default. The same session area is handed to HostPage, whose decision on allowed
 * origins also guards the return address.
 */
import { LocalKeys, SESSION_FLAG_VALUES, SessionKeys } from '@/core/constants';
import { Capabilities } from './Capabilities';
import { HostPage } from './HostPage';
import { type Deployment, type Page, page as thisPage } from './page';
import { StorageArea } from './StorageArea';
import { readUserAgentData, type UserAgentData } from './userAgentData';

const { TRUE } = SESSION_FLAG_VALUES;
const PRODUCTION = ['production', 'production_ca', 'production_uk'];

/** What an embedding host asked for; "auto" leaves it to the client. */
const SDK_CHOICES = {
  [SessionKeys.SDK_MEETING_ACTION]: ['popup', 'intercept'],
  [SessionKeys.SDK_SCHEDULE_ACTION]: ['intercept'],
  [SessionKeys.SDK_LAYOUT]: ['full', 'list', 'main', 'none'],
} as const;
/**
 * Taken from the table, so a key added there is accepted by #choose and also cleared when the SDK
 * is switched off.
 */
type SdkKey = keyof typeof SDK_CHOICES;
export type MeetingAction = 'auto' | 'popup' | 'intercept';
export type ScheduleAction = 'auto' | 'intercept';
export type SdkLayout = 'full' | 'list' | 'main' | 'none';

/** Answers every question about where the client runs, and keeps what is stored in the browser. */
export class PlatformFacts extends Capabilities {
  readonly local: StorageArea;
  readonly session: StorageArea;
  readonly host: HostPage;
  /** Read once, when the page starts. */
  readonly deployment: Deployment;

  constructor(page: Page = thisPage) {
    super(page);
    // Passed as functions because merely reading page.localStorage can throw where the browser
    // blocks it. StorageArea catches that at each use, whereas here it would stop the constructor.
    this.local = new StorageArea(() => page.localStorage);
    this.session = new StorageArea(() => page.sessionStorage);
    // Must follow the session area, which it shares.
    this.host = new HostPage(page, this.session);
    this.deployment = page.deployment ?? {};
  }

  getLocalValue(key: string): string | null;
  getLocalValue<D>(key: string, byDefault: D, onError?: D | null): string | D;
  /**
   * A missing or empty entry gives byDefault. If the storage throws, onError is given, or
   * byDefault where onError is null.
   */
  getLocalValue(key: string, byDefault: string | null = null, onError: string | null = null) {
    return this.local.get(key, byDefault, onError);
  }
  setLocalValue(key: string, value: string): void {
    this.local.set(key, value);
  }
  clearLocalValue(key: string): void {
    this.local.remove(key);
  }
  getSessionValue(key: string): string | null;
  getSessionValue<D>(key: string, byDefault: D, onError?: D | null): string | D;
  getSessionValue(key: string, byDefault: string | null = null, onError: string | null = null) {
    return this.session.get(key, byDefault, onError);
  }
  setSessionValue(key: string, value: string): void {
    this.session.set(key, value);
  }
  clearSessionValue(key: string): void {
    this.session.remove(key);
  }

  isDevelopmentMode(): boolean {
    return this.page.rails_env === 'development';
  }
  isStagingMode(): boolean {
    return this.page.rails_env === 'staging';
  }
  isProductionMode(): boolean {
    return PRODUCTION.includes(this.page.rails_env ?? '');
  }
  /** Where the OpenID sign-in starts; without a host of its own it is the page's. */
  openIdStartUrl(landingUrl: string): string {
    const host = this.deployment.openIdHosts?.[this.page.rails_env ?? ''] ?? '';
    // The encoding keeps the landing address's own query apart from this one: "/a?b=1&c=2" is sent
    // as "%2Fa%3Fb%3D1%26c%3D2".
    return `${host}/auth/openid_connect?landing_url=${encodeURIComponent(landingUrl)}`;
  }

  /**
   * Switching off also forgets the host's choices, so that a later start begins with the defaults.
   * A value that is neither of the two flags, undefined included, changes nothing.
   */
  setSdkEnabled(value: string | undefined): void {
    if (value === TRUE) this.session.set(SessionKeys.SDK_EVENTS, TRUE);
    if (value === SESSION_FLAG_VALUES.FALSE)
      for (const key of [
        SessionKeys.SDK_EVENTS,
        SessionKeys.SDK_HIDDEN_ELEMENTS,
        SessionKeys.SDK_PLACE,
        ...Object.keys(SDK_CHOICES),
      ])
        this.session.remove(key);
  }
  isSdkEnabled(): boolean {
    return this.#isSet(SessionKeys.SDK_EVENTS);
  }
  setMeetingAction(value: string | undefined): void {
    this.#choose(SessionKeys.SDK_MEETING_ACTION, value);
  }
  getMeetingAction(): MeetingAction {
    // The cast relies on #choose, which stores only values from SDK_CHOICES. Writing this key
    // through setSessionValue would get round that check.
    return this.session.get(SessionKeys.SDK_MEETING_ACTION, 'auto') as MeetingAction;
  }
  setScheduleAction(value: string | undefined): void {
    this.#choose(SessionKeys.SDK_SCHEDULE_ACTION, value);
  }
  getScheduleAction(): ScheduleAction {
    return this.session.get(SessionKeys.SDK_SCHEDULE_ACTION, 'auto') as ScheduleAction;
  }
  setLayout(value: string | undefined): void {
    this.#choose(SessionKeys.SDK_LAYOUT, value);
  }
  getLayout(): SdkLayout {
    // With no entry the layout is "full", so choosing "auto", which removes the entry, comes to
    // the same as choosing "full".
    return this.session.get(SessionKeys.SDK_LAYOUT, 'full') as SdkLayout;
  }
  /**
   * Where the embedding page wants its visitor back: to a site that may embed the client. Anybody can send people a link
   * that names another one, which would look like a part of ours.
   */
  setExternalReturnUrl(url: string | undefined): void {
    // A refused address is dropped silently, and one stored earlier stays.
    if (url && this.#leadsToHost(url)) this.session.set(SessionKeys.EXTERNAL_REDIRECT_URL, url);
  }
  getExternalReturnUrl(): string | null {
    const url = this.session.get(SessionKeys.EXTERNAL_REDIRECT_URL);
    // Checked again on reading, since setSessionValue can write any key without the check above.
    return url && this.#leadsToHost(url) ? url : null;
  }

  setSkipAppModal(on = true): void {
    if (on) this.session.set(SessionKeys.SKIP_APP_MODAL, TRUE);
    else this.session.remove(SessionKeys.SKIP_APP_MODAL);
  }
  shouldSkipAppModal(): boolean {
    return this.#isSet(SessionKeys.SKIP_APP_MODAL);
  }
  /** Marks a window that closes itself when its meeting ends. */
  setAutoClose(force = false): boolean {
    // By default only a window outside the phone shell and outside a frame closes itself; force
    // skips that test. In the other case the mark is removed, so that an earlier one in this
    // session doesn't linger.
    const closes = force || (!this.isPhoneShell() && !this.isIframe());
    if (closes) this.session.set(SessionKeys.OPENED_IN_NEW_WINDOW, TRUE);
    else this.session.remove(SessionKeys.OPENED_IN_NEW_WINDOW);
    return closes;
  }

  getCachedTimezones<T>(): T[] {
    try {
      // Text that can't be parsed ends in the catch, and parsed data that is no array is turned
      // down; both give an empty list. The type of the elements is the caller's claim and isn't
      // checked.
      const zones: unknown = JSON.parse(this.local.get(LocalKeys.TIMEZONES, '[]'));
      return Array.isArray(zones) ? zones : [];
    } catch {
      return [];
    }
  }
  cacheTimezones(zones: readonly unknown[]): void {
    this.local.set(LocalKeys.TIMEZONES, JSON.stringify(zones));
  }

  removeNode(node: ChildNode | null | undefined): void {
    node?.remove();
  }

  /** Tells the page that opened or frames the client that the participant is out. */
  emitLegacyLeaveEvent(payload: { reason: 'left' | 'kicked' | 'blocked' } = { reason: 'left' }): void {
    this.host.tell({ type: 'ombrixLeaveCallEvent', ...payload });
  }

  getUAData(): Promise<UserAgentData> {
    return readUserAgentData(this.page.navigator);
  }

  /**
   * The parse test comes first because new URL throws on a bad address. Only the origin counts, so
   * any path on an admitted site will do.
   */
  #leadsToHost = (url: string): boolean => URL.canParse(url) && this.host.allows(new URL(url).origin);
  #isSet(key: string): boolean {
    return this.session.get(key) === TRUE;
  }
  #choose(key: SdkKey, value: string | undefined): void {
    // "auto" is in none of the lists: it removes the entry and brings the getter's default back. A
    // value missing from the key's own list, such as "popup" for the schedule action, leaves the
    // earlier choice in place.
    if (value === 'auto') this.session.remove(key);
    else if (value && (SDK_CHOICES[key] as readonly string[]).includes(value)) this.session.set(key, value);
  }
}

export const Platform = new PlatformFacts();
