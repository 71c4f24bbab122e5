/*
 * Answers questions about the system, the browser and the kind of device from the page's user
 * agent text and a check for touch support. The text goes through readUserAgent once and the
 * result is kept until the text changes, so the small questions share one parse. A touch device
 * that reports a Mac is taken for an iPad: the answers on iOS, tablets and the system's name
 * include that correction, whereas isOnMac keeps to the parse and stays true for it.
 */
import { type Page, page as thisPage } from './page';
import { readUserAgent, type UserAgent } from './userAgent';

/** The operating system, the browser and the kind of device. */
export class DeviceFacts {
  protected readonly page: Page;
  #read: { text: string; facts: UserAgent } | undefined;

  constructor(page: Page = thisPage) {
    this.page = page;
  }

  protected get userAgentText(): string {
    return this.page.navigator?.userAgent ?? '';
  }

  protected get userAgent(): UserAgent {
    const text = this.userAgentText;
    // Nothing has been read at first, so the comparison fails and the text is parsed; later only a
    // changed text is. Text and facts are replaced as a pair and can't drift apart.
    if (this.#read?.text !== text) this.#read = { text, facts: readUserAgent(text) };
    return this.#read.facts;
  }

  isOnMac(): boolean {
    return this.userAgent.system === 'mac';
  }
  isOnMacDesktop(): boolean {
    return this.isOnMac() && !this.isIpad();
  }
  isOnWindows(): boolean {
    return this.userAgent.system === 'windows';
  }
  /** Tablets that present themselves as a Mac. */
  isIpad(): boolean {
    // Has to build on isOnMac, not on isOnIos or os: those call this method, and the calls would
    // never end.
    return this.isOnMac() && this.isTouchDevice();
  }
  isOnIos(): boolean {
    return this.userAgent.system === 'ios' || this.isIpad();
  }
  isOnAndroid(): boolean {
    return this.userAgent.system === 'android';
  }
  isTouchDevice(): boolean {
    return 'ontouchstart' in this.page || 'DocumentTouch' in this.page;
  }
  isMobile(): boolean {
    return this.userAgent.mobile;
  }
  isTablet(): boolean {
    return this.userAgent.tablet || this.isIpad();
  }
  isMobileOrTablet(): boolean {
    return this.isMobile() || this.isTablet();
  }
  deviceType(): 'mobile' | 'tablet' | 'desktop' {
    // Mobile wins where the parse sets both flags.
    if (this.isMobile()) return 'mobile';
    return this.isTablet() ? 'tablet' : 'desktop';
  }
  isAutoFocusAllowed(): boolean {
    return !this.isMobileOrTablet();
  }
  supportsTelLink(): boolean {
    return this.isMobileOrTablet();
  }
  /** The message id of a hot key's text on this kind of keyboard. */
  hotkeySuffix<Id extends string>(id: Id): Id | `${Id}_mac` | `${Id}_mobile` {
    // Uses os() and not isOnMac(), so that an iPad posing as a Mac gets the mobile text: "mute"
    // becomes "mute_mobile" there, "mute_mac" on a real Mac, and stays "mute" on a Windows
    // desktop.
    if (this.os() === 'mac') return `${id}_mac`;
    return this.isMobileOrTablet() ? `${id}_mobile` : id;
  }

  isSafari(): boolean {
    return this.userAgent.browser === 'safari';
  }
  isFirefox(): boolean {
    return this.userAgent.browser === 'firefox';
  }
  isInternetExplorer(): boolean {
    return this.userAgent.browser === 'msie';
  }
  isMicrosoftEdge(): boolean {
    return this.userAgent.browser === 'msedge';
  }
  isGoogleBot(): boolean {
    return /Google Web Preview|google\.com\/bot\.html/.test(this.userAgentText);
  }
  isYandexBot(): boolean {
    return this.userAgentText.includes('yandex.com/bots');
  }

  engine(): 'webkit' | 'blink' | 'gecko' | 'msie' | 'msedge' | null {
    const { layout, browser } = this.userAgent;
    return layout ?? (browser === 'msie' || browser === 'msedge' ? browser : null);
  }
  os(): UserAgent['system'] {
    return this.isIpad() ? 'ios' : this.userAgent.system;
  }
  osVersion(): string | null {
    return this.userAgent.systemVersion;
  }
  browser(): string {
    return this.userAgent.browserName;
  }
  browserClassName(): string {
    return this.browser().toLowerCase().replace(/\s+/g, '-');
  }
  browserVersion(): number {
    // Parsing stops at the second dot, so "17.4.1" gives 17.4; a text that doesn't begin with a
    // number gives NaN.
    return Number.parseFloat(this.userAgent.browserVersion);
  }
  grade(): UserAgent['grade'] {
    return this.userAgent.grade;
  }
}
