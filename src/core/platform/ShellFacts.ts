/*
 * Tells what contains the page by combining the device facts of the base class with marks on the
 * page itself, such as the shell objects, the message handlers and the opener. The answers build
 * on one another, so a change to isPhoneShell or isOnIos reaches those about apps, browsers and
 * web views too.
 */
import { DeviceFacts } from './DeviceFacts';

/** What the page runs in: a shell, a web view, a frame, a window of its own. */
export class ShellFacts extends DeviceFacts {
  isPhoneShell(): boolean {
    return Boolean(this.page.phoneShell);
  }
  isDesktopShell(): boolean {
    return Boolean(this.page.desktopShell);
  }
  isNativeApp(): boolean {
    return this.isPhoneShell() || this.isDesktopShell();
  }
  isIOSApp(): boolean {
    // The Mac counts as well, so that a shell on a device that reports a Mac without touch support
    // is still the iOS app.
    return (this.isOnIos() || this.isOnMac()) && this.isPhoneShell();
  }
  isAndroidApp(): boolean {
    return this.isOnAndroid() && this.isPhoneShell();
  }
  isIosBrowser(): boolean {
    return this.isOnIos() && !this.isPhoneShell();
  }
  isAndroidBrowser(): boolean {
    return this.isOnAndroid() && !this.isPhoneShell();
  }
  isChrome(): boolean {
    const { browser } = this.userAgent;
    return !this.isIOSApp() && (browser === 'chrome' || browser === 'chromium');
  }

  isAndroidWebView(): boolean {
    return this.isOnAndroid() && /; wv\)/i.test(this.userAgentText);
  }
  getWKScriptMessageHandler(): unknown {
    if (!this.isOnIos()) return undefined;
    return (this.page as { webkit?: { messageHandlers?: unknown } }).webkit?.messageHandlers;
  }
  isWKWebView(): boolean {
    return Boolean(this.getWKScriptMessageHandler());
  }
  isUIWebView(): boolean {
    // Found by exclusion: what remains on iOS once the other cases are ruled out.
    return this.isOnIos() && !this.isStandalone() && !this.isWKWebView() && !this.isSafari();
  }
  isWebView(): boolean {
    return this.isAndroidWebView() || this.isWKWebView() || this.isUIWebView();
  }
  isStandalone(): boolean {
    return Boolean((this.page.navigator as { standalone?: boolean } | undefined)?.standalone);
  }
  isIframe(): boolean {
    try {
      // If reading these throws, the page counts as framed.
      return this.page.self !== this.page.top;
    } catch {
      return true;
    }
  }
  isPopup(): boolean {
    return Boolean(this.page.opener);
  }
}
