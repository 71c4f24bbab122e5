/*
 * Turns the platform's answers into classes on the body, most of them at once; the phone shell's
 * own class waits for shellReadyOrLate.
 */
import { type Page, Platform, page as thisPage } from '@/core/platform';
import { shellReadyOrLate } from './shellReady';

/** The last Chrome on Windows whose VP9 pictures break. */
const VP9_MENDED = 92;

/** Lets style sheets tell the places apart where the client runs. */
export function applyPlatformClasses(page: Page = thisPage, platform = Platform): void {
  const { body, documentElement } = page.document;
  // A false value keeps a name out: an empty browserClassName would otherwise add a bare
  // 'platform-'. Chrome 91 on Windows gets the vp9 class, 92 doesn't.
  const classes = {
    [`platform-${platform.engine()}`]: true,
    [`platform-${platform.deviceType()}`]: true,
    [`platform-${platform.os()}`]: true,
    [`platform-grade-${platform.grade()}`]: true,
    [`platform-${platform.browserClassName()}`]: platform.browserClassName() !== '',
    [`platform-version-${platform.browserVersion()}`]: true,
    'platform-vp9-bug':
      platform.isOnWindows() && platform.isChrome() && platform.browserVersion() < VP9_MENDED,
    'platform-android-webview': platform.isAndroidWebView(),
    'platform-wkwebview': platform.isWKWebView(),
    'platform-uiwebview': platform.isUIWebView(),
    'platform-webview': platform.isWebView(),
    'platform-desktop-shell': platform.isDesktopShell(),
    'platform-ios-standalone': platform.isStandalone(),
  };
  for (const [name, holds] of Object.entries(classes)) if (holds) body.classList.add(name);

  if (!platform.isPhoneShell() && !platform.isWebView()) return;
  void shellReadyOrLate(page).then(() => {
    // Asked again after the wait, since a web view gets this far without having been recognised as
    // the phone shell.
    if (!platform.isPhoneShell()) return;
    for (const element of [body, documentElement]) element.classList.add('platform-phone-shell');
  });
}
