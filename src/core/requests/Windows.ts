import { BroadcastName, SESSION_FLAG_VALUES, SessionKeys } from '@/core/constants';
import { BroadcastChannelHelper } from '@/core/platform';
import { Navigation } from './Navigation';

/** What the phone shell's in-app browser tells: a message of its page, or the address that it has loaded. */
interface BrowserEvent {
  data?: unknown;
  origin?: string;
  url?: string;
}
const SYSTEM_ADDRESS = /^(tel|mailto):/i;

/** Windows that the client opens, and the one it may itself have been opened in. */
export class Windows extends Navigation {
  openWindow(url: string, target?: string, features?: string): Window | null {
    if (this.isScriptUrl(url)) return null;
    const isSystems = SYSTEM_ADDRESS.test(url);
    const opened = !this.platform.isPhoneShell()
      ? this.page.open(url, target, features)
      : this.page.open(isSystems ? url : this.prefixApiUrl(url), isSystems ? '_system' : target, features);
    if (!opened || target === 'extension_store_window') return opened;
    if (!this.#parentHost()) this.#copySession(opened);
    try {
      opened.opener = null;
    } catch {}
    return opened;
  }

  /**
   * Opens a page of the service in the phone shell's in-app browser and waits for its word (a sign-in's result).
   * Only pages of the service are heard: what they say may name the host that passwords go to.
   */
  openWindowAndListenForMessages<M extends object = Record<string, unknown>>(
    url: string,
    target: string | undefined,
    features: string | undefined,
    onMessage: (data: M) => void,
  ): Window | null {
    if (!this.platform.isPhoneShell())
      throw new Error(
        "RequestHelper.openWindowAndListenForMessages serves only the phone shell's in-app browser.",
      );
    const opened = this.openWindow(url, target, features);
    if (!opened) return null;
    let shown = this.prefixApiUrl(url);
    const onLoad = (event: BrowserEvent) => {
      shown = event.url ?? shown;
    };
    const onWord = ({ data, origin }: BrowserEvent) => {
      const word = data as (M & { from_quenzo?: unknown }) | undefined;
      if (word?.from_quenzo !== true || !this.isServiceUrl(origin ?? shown)) return;
      onMessage(word);
      opened.close();
    };
    const onExit = () => {
      for (const [event, listener] of listeners) opened.removeEventListener(event, listener as EventListener);
    };
    const listeners = [
      ['loadstart', onLoad],
      ['message', onWord],
      ['exit', onExit],
    ] as const;
    for (const [event, listener] of listeners) opened.addEventListener(event, listener as EventListener);
    return opened;
  }

  /** Whether a meeting opened this window for itself; asked once. `close` then ends it and hands its feedback on. */
  getAutoCloseAndClearFlag({ close = false, feedbackGuid = '' } = {}): boolean {
    const isOwn =
      this.platform.getSessionValue(SessionKeys.OPENED_IN_NEW_WINDOW) === SESSION_FLAG_VALUES.TRUE;
    this.platform.clearSessionValue(SessionKeys.OPENED_IN_NEW_WINDOW);
    if (!isOwn || !close) return isOwn;
    BroadcastChannelHelper.postMessage(BroadcastName.CONFERENCE_CALL_FEEDBACK, feedbackGuid);
    if (this.platform.isDesktopShell()) this.navigate('/loading?close=true');
    else this.page.close();
    return isOwn;
  }

  #parentHost(): string {
    try {
      return this.page.parent.location.hostname;
    } catch {
      return '';
    }
  }

  /** A page framed by another site, or a local one, opens windows whose session storage is empty. */
  #copySession(opened: Window): void {
    try {
      for (const [key, value] of Object.entries(this.page.sessionStorage))
        opened.sessionStorage.setItem(key, value);
    } catch {}
  }
}
