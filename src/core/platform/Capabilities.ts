/*
 * Answers whether the page's browser can do something, by combining the facts of `ShellFacts`
 * about browser and shell with a look at what the page's window offers. The answers build on each
 * other: screen sharing asks for video, video for WebRTC, and WebRTC for media devices. Nothing is
 * kept here, so each question is worked out anew.
 */
import { Logger } from '@/core/errors/Logger';
import { ShellFacts } from './ShellFacts';

const OLDEST_CHROME = 81;
const OLDEST_IOS_FOR_OTHER_BROWSERS = 15;
const OLDEST_SAFARI_FOR_BACKGROUNDS = 17;

/** What the browser can do. */
export class Capabilities extends ShellFacts {
  /**
   * Logs an error whenever it says no, and so do the checks that come through here, such as
   * `supportsVideo`.
   */
  hasMediaDevices(): boolean {
    const devices: Partial<MediaDevices> | undefined = this.page.navigator?.mediaDevices;
    if (devices?.enumerateDevices && devices.getUserMedia) return true;
    Logger.error('Compatibility error: Cannot access getUserMedia');
    return false;
  }
  supportsWebSockets(): boolean {
    return this.#has('WebSocket');
  }
  supportsWebRTC(): boolean {
    if (!this.hasMediaDevices()) return false;
    // The minimum version counts for Chrome outside iOS only.
    if (this.isChrome() && !this.isOnIos() && this.browserVersion() < OLDEST_CHROME) return false;
    const needed = ['RTCPeerConnection', 'RTCRtpTransceiver', 'RTCRtpReceiver', 'RTCRtpSender', 'AudioNode'];
    if (!needed.every((name) => this.#has(name))) return false;
    // A phone shell needs no more than the constructors above.
    if (this.isPhoneShell()) return true;
    const media: Partial<MediaCapabilities> | undefined = this.page.navigator.mediaCapabilities;
    if (this.isOnIos() && !media?.decodingInfo) return false;
    // Looks for the name alone: reading this accessor on the prototype itself would throw.
    return Object.keys(this.page.RTCRtpTransceiver.prototype).includes('currentDirection');
  }
  isSupportedBrowser(): boolean {
    if (this.isPhoneShell()) return true;
    // An unknown version gives NaN, which is not below 15, so such a browser isn't turned away
    // here. "14.8" is.
    const tooOld = Number.parseFloat(this.osVersion() ?? '') < OLDEST_IOS_FOR_OTHER_BROWSERS;
    if (this.isIosBrowser() && !this.isSafari() && tooOld) return false;
    return this.supportsWebSockets() && this.supportsWebRTC();
  }
  isSupportedBrowserWithIssues(): boolean {
    return false;
  }

  supportsVideo(): boolean {
    const canvas: Partial<HTMLCanvasElement> | undefined = this.page.HTMLCanvasElement?.prototype;
    if (!this.supportsWebRTC() || !canvas || !('captureStream' in canvas)) return false;
    return !this.isIOSApp() || 'getTransceivers' in this.page.RTCPeerConnection.prototype;
  }
  supportsScreenshare(): boolean {
    if (!this.supportsVideo()) return false;
    // `in` would throw if `mediaDevices` were undefined; `supportsVideo` has already made sure
    // that it is there.
    return 'getDisplayMedia' in this.page.navigator.mediaDevices || this.isChrome();
  }
  supportsMobileScreenshare(): boolean {
    return false;
  }
  /**
   * The desktop shell is judged by its own way to obtain streams, not by the browser's. Phones and
   * tablets get the fixed "no" of `supportsMobileScreenshare`, unless a subclass overrides it.
   */
  canShareScreen(): boolean {
    if (this.isDesktopShell()) return Boolean(this.page.desktopShell?.obtainDesktopStreams);
    return this.isMobileOrTablet() ? this.supportsMobileScreenshare() : this.supportsScreenshare();
  }
  supportsVirtualBackground(): boolean {
    if (this.isSafari() && this.browserVersion() < OLDEST_SAFARI_FOR_BACKGROUNDS) return false;
    return this.#has('WebAssembly') && !this.isOnIos();
  }
  supportsAudioWorklet(): boolean {
    return this.#has('AudioWorklet') && this.#has('WebAssembly') && !this.isIOSApp();
  }
  /** Firefox has it, but it is switched off at the start of the client. */
  supportsAudioOutputAPI(): boolean {
    // The WebRTC check comes first, so a browser that fails it has no sound output choice either,
    // even with `setSinkId`.
    return this.supportsWebRTC() && !this.isFirefox() && 'setSinkId' in this.page.HTMLMediaElement.prototype;
  }
  /** What a film or a sound plays can be sent to others. */
  supportsMediaCapture(): boolean {
    const { prototype } = this.page.HTMLMediaElement;
    return 'captureStream' in prototype || 'mozCaptureStream' in prototype;
  }
  supportsFullScreen(): boolean {
    return !this.isIosBrowser() && !this.isPhoneShell() && !this.isIframe();
  }
  supportsDownloadAttribute(): boolean {
    return !this.isPhoneShell() && !this.isWebView() && !this.isInternetExplorer();
  }

  isServiceWorkersSupported(): boolean {
    return Boolean(this.page.navigator && 'serviceWorker' in this.page.navigator);
  }
  isPushSupported(): boolean {
    return !this.isDesktopShell() && this.#has('PushManager');
  }
  isNotificationSupported(): boolean {
    return this.#has('Notification');
  }
  isPushNotificationsSupported(): boolean {
    // A page without a key doesn't offer push, whatever the browser can do.
    const offered = this.page.vapidPublicKey !== undefined;
    return (
      offered && this.isServiceWorkersSupported() && this.isPushSupported() && this.isNotificationSupported()
    );
  }

  /**
   * Gives the live query rather than a yes or no, so callers can also listen for changes;
   * undefined where the page has no `matchMedia`.
   */
  queryDarkScheme(): MediaQueryList | undefined {
    return this.page.matchMedia?.('(prefers-color-scheme: dark)');
  }
  queryPortrait(): MediaQueryList | undefined {
    return this.page.matchMedia?.('(orientation: portrait)');
  }

  /**
   * Looks on `page` instead of the global scope, so the answer is about the window that this
   * object was given.
   */
  #has(name: string): boolean {
    return Boolean((this.page as unknown as Record<string, unknown>)[name]);
  }
}
