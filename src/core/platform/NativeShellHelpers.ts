/*
 * Wraps the phone shell's plugins so that callers needn't ask first whether the app runs in a
 * shell. Plugins are looked up at the time of use, and a missing one turns the call into nothing.
 * Two flows do more: permission requests pass through a mutex and remember which devices were
 * refused for good, and reading a deep link races against a timer. Trouble with a deep link goes
 * to the error reporter, while refused permissions are thrown to the caller.
 */
import { sendError as reportError } from '@/core/errors/ErrorReporter';
import { completeIosWebRtc } from './iosWebRtc';
import { Mutex } from './Mutex';
import { type Page, page as thisPage } from './page';
import type { GuardedDevice, PhonePlugins, PhoneShell } from './phoneShell';

const DEEP_LINK_TIMEOUT_MS = 2000;
const VIDEO_REFRESH_MS = 100;
/** From this API level on, Android says "denied for good" where it would still ask. */
const ANDROID_ASKS_AGAIN = 30;
const DEVICE_NAMES: Record<GuardedDevice, string> = { microphone: 'Microphone', camera: 'Camera' };

/** Reaches the phone shell and its plugins. Where either is missing, everything does and answers nothing. */
export class NativeShell {
  readonly #page: Page;
  readonly #sendError: typeof reportError;
  /**
   * Shared by all requests of this instance: a second caller waits for the first one's answers and
   * then finds them in #refused, instead of putting the same question to the user twice.
   */
  readonly #permissions = new Mutex('permissions');
  /**
   * Devices whose denial has proved final. It lasts as long as this instance and keeps #isGranted
   * from asking for them again on Android.
   */
  readonly #refused = new Set<GuardedDevice>();
  /**
   * Set only once osVersion has answered. A failed call leaves it undefined, so the next request
   * tries again.
   */
  #apiLevel: number | undefined;
  #videoRefresh: ReturnType<typeof setTimeout> | undefined;

  constructor(page: Page = thisPage, sendError: typeof reportError = reportError) {
    this.#page = page;
    this.#sendError = sendError;
  }

  get(): PhoneShell | undefined {
    return this.#page.phoneShell;
  }
  isAndroid(): boolean {
    return this.get()?.platformId === 'android';
  }
  isIos(): boolean {
    return this.get()?.platformId === 'ios';
  }

  getPlugin<K extends keyof PhonePlugins>(name: K): PhonePlugins[K] | undefined;
  getPlugin(name: string): unknown;
  getPlugin(name: string): unknown {
    // Only the shell itself may be missing here; one that exists must have a plugins object.
    return this.get()?.plugins[name];
  }
  /** From now on the plugin counts as missing. */
  removePlugin(name: keyof PhonePlugins): void {
    delete this.get()?.plugins[name];
  }
  getKeyboard = () => this.getPlugin('keyboard');
  getDiagnostic = () => this.getPlugin('diagnostic');
  getBackgroundMode = () => this.getPlugin('backgroundMode');
  getNotification = () => this.getPlugin('notification');
  getIosWebRtcBridge = () => this.getPlugin('iosWebRtc');
  getDevice = () => this.getPlugin('device');
  getStatusBar = () => this.getPlugin('statusBar');
  getAppVersion = () => this.getPlugin('appVersion');
  getInAppBrowser = () => this.getPlugin('inAppBrowser');
  getAndroidScreenshare = () => this.getPlugin('androidScreenshare');
  hasAndroidScreenshare = () => this.getAndroidScreenshare() !== undefined;

  /** Every window that the client opens becomes one of the in-app browser. */
  patchInAppBrowser(): void {
    const browser = this.getInAppBrowser();
    // Keeps the plugin found now, so a later removePlugin does not undo the patch. Without the
    // plugin the page's own open stays.
    if (browser) this.#page.open = (...wanted) => browser.open(...wanted);
  }
  setStatusBarStyle({ overlay, light }: { overlay?: boolean; light?: boolean }): void {
    const bar = this.getStatusBar();
    // The type checks tell false from absent: { light: false } sets a white background and default
    // content and leaves the overlay as it is.
    if (typeof overlay === 'boolean') bar?.overlay(overlay);
    if (typeof light !== 'boolean') return;
    bar?.background(light ? '#000000' : '#ffffff');
    bar?.content(light ? 'light' : 'default');
  }
  hideStatusBar(hide = true): void {
    if (hide) this.getStatusBar()?.hide();
    else this.getStatusBar()?.show();
  }
  allowNavigationGestures(enabled: boolean): void {
    this.getPlugin('gestures')?.allowNavigation(enabled);
  }
  keepAwake(): void {
    this.getPlugin('keepAwake')?.on();
  }
  allowSleep(): void {
    this.getPlugin('keepAwake')?.off();
  }
  enableProximitySensor(): void {
    this.getPlugin('proximity')?.enable();
  }
  disableProximitySensor(): void {
    this.getPlugin('proximity')?.disable();
  }
  enableBackgroundMode(): void {
    this.getBackgroundMode()?.enable();
  }
  disableBackgroundMode(): void {
    this.getBackgroundMode()?.disable();
  }
  flushCookies(): void {
    this.getPlugin('cookies')?.flush();
  }
  setAppBackgroundColor(color: string): void {
    this.getPlugin('ombrixHelper')?.setBackgroundColor(color);
  }
  hideKeyboardAccessoryBar(hide: boolean): void {
    this.getPlugin('ombrixHelper')?.hideKeyboardAccessoryBar?.(hide);
  }
  switchToAppSettings(): void {
    this.getDiagnostic()?.openSettings('app');
  }
  switchToWirelessSettings(): void {
    this.getDiagnostic()?.openSettings('wireless');
  }
  switchToNotificationSettings(): void {
    this.getDiagnostic()?.openSettings(this.isAndroid() ? 'notifications' : 'app');
  }

  /** The bridge's media objects take the place of the web view's. */
  registerIosWebRtcGlobals(): void {
    const bridge = this.getIosWebRtcBridge();
    if (!bridge) return;
    bridge.registerGlobals();
    // Reached only with a bridge at hand; without one the web view keeps its own function.
    delete (this.#page.navigator as { webkitGetUserMedia?: unknown }).webkitGetUserMedia;
  }
  observeIosWebRtcVideo(element: HTMLVideoElement): void {
    this.getIosWebRtcBridge()?.observeVideo(element);
  }
  scheduleIosWebRtcVideoRefresh(): void {
    // Every call puts the refresh off again, so a burst of calls ends in one refresh, 100 ms after
    // the last.
    clearTimeout(this.#videoRefresh);
    this.#videoRefresh = setTimeout(() => this.getIosWebRtcBridge()?.refreshVideos(), VIDEO_REFRESH_MS);
  }
  patchIosWebRtc(): void {
    completeIosWebRtc(this.#page);
  }

  /** Asks the system for what is not granted yet. Fails with a "PermissionDeniedError" that names the refused devices. */
  async requestPermissions(microphone = false, camera = false): Promise<void> {
    const diagnostic = this.getDiagnostic();
    const devices: GuardedDevice[] = [];
    if (microphone) devices.push('microphone');
    if (camera) devices.push('camera');
    // Resolving here means that nothing was checked, not that access is granted: a plain browser
    // page takes this way too.
    if (!diagnostic || devices.length === 0) return;
    await this.#permissions.run(async () => {
      const denied: string[] = [];
      // One device after the other, microphone first. A refusal doesn't end the loop, so the error
      // can name both; a plugin call that fails does end it and reaches the caller as it is.
      for (const device of devices)
        if (!(await this.#isGranted(diagnostic, device))) denied.push(DEVICE_NAMES[device]);
      if (denied.length === 0) return;
      const error = new Error(`Permissions denied: ${denied.join(', ')}`);
      error.name = 'PermissionDeniedError';
      throw error;
    });
  }

  async #isGranted(diagnostic: PhonePlugins['diagnostic'], device: GuardedDevice): Promise<boolean> {
    let status = await diagnostic.status(device);
    // Puts a final denial on Android to the test unless it has already proved final here. At API
    // level 30 "denied_always" is treated as "denied_once" and leads to a real request; if that
    // answers "denied_always" too, the device enters #refused and the next call skips this block.
    // At level 29 the status stands and is recorded without a request.
    if (status === 'denied_always' && this.isAndroid() && !this.#refused.has(device)) {
      this.#apiLevel ??= (await diagnostic.osVersion()).apiLevel;
      if (this.#apiLevel >= ANDROID_ASKS_AGAIN) status = 'denied_once';
    }
    // Only these two statuses lead to a request. Its answer replaces the status, so the lines
    // below judge the newest one.
    if (status === 'not_requested' || status === 'denied_once')
      status =
        device === 'camera' ? await diagnostic.request(device, false) : await diagnostic.request(device);
    if (status === 'denied_always') this.#refused.add(device);
    return status === 'granted';
  }

  /** The link that opened the app or brought it back, if one is waiting. It may lead anywhere: check it before use. */
  async onDeepLink(): Promise<URL | undefined> {
    const links = this.getPlugin('deepLinks');
    if (!links) return undefined;
    const report = (error: unknown) => this.#sendError('NativeShellHelpers#onDeepLink', error);
    let timer: ReturnType<typeof setTimeout> | undefined;
    // Resolves instead of rejecting, so that to the caller a slow plugin looks like no link at
    // all; the reporter alone learns of the timeout.
    const late = new Promise<undefined>((resolve) => {
      timer = setTimeout(() => {
        report(new Error('Timeout'));
        resolve(undefined);
      }, DEEP_LINK_TIMEOUT_MS);
    });
    // The timer is cleared as soon as the read ends, or a link read in time would still be
    // followed by a timeout report. When the timer wins, the read goes on in the background and
    // its link is dropped.
    return Promise.race([late, this.#readDeepLink(links, report).finally(() => clearTimeout(timer))]);
  }

  async #readDeepLink(
    links: PhonePlugins['deepLinks'],
    report: (error: unknown) => void,
  ): Promise<URL | undefined> {
    let address: URL | undefined;
    // A failed start doesn't end the read: the latest link is asked for all the same.
    await links.start().catch(() => undefined);
    try {
      const { isServiceLink, canonicalUrl, otherLink } = await links.latest();
      const text = isServiceLink ? canonicalUrl : otherLink;
      // A text that is no absolute address makes the constructor throw, which is reported below
      // and leaves the address undefined. No text is simply no link and is not reported.
      if (text) address = new URL(text);
    } catch (error) {
      report(error);
    }
    // A link that was read once must not come back at the next resume.
    for (const on of [true, false]) await links.track(on).catch(() => undefined);
    return address;
  }
}

export const NativeShellHelpers = new NativeShell();
