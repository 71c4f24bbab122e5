import { NativeShellHelpers, type Page, PhoneShellEvents, Platform, page as thisPage } from '@/core/platform';

/** Fits the client into the phone's web view. */
export function preparePhone(
  page: Page = thisPage,
  platform: Pick<typeof Platform, 'isIOSApp'> = Platform,
  shell = NativeShellHelpers,
): void {
  shell.patchInAppBrowser();
  shell.setStatusBarStyle({ light: true, overlay: false });
  if (!platform.isIOSApp()) return;
  shell.registerIosWebRtcGlobals();
  shell.hideKeyboardAccessoryBar(true);
  // The web view forgets to come back down when its keyboard leaves.
  page.document.addEventListener(PhoneShellEvents.KEYBOARD_HIDDEN, () => page.scrollTo(0, 0));
}
