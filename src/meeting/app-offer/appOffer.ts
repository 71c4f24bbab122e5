/*
 * Weighs the site's record against the device to choose an app offer: the phone app is tried
 * first, then the desktop app.
 */
import { Platform } from '@/core/platform';
import { Site } from '@/session/site';

type Offer = 'phone' | 'desktop' | undefined;

/** The app that the site has for this device, and wants people to know of. */
export function appOffer(isTester: boolean): Offer {
  const { info = {}, auto_launch_all, auto_launch_non_chrome } = Site.get();
  const { ios_app_url, android_app_url, uri_scheme, windows_app_url, mac_app_url } = info;
  const hasPhoneApp = (Platform.isOnIos() && ios_app_url) || (Platform.isOnAndroid() && android_app_url);
  // Without a scheme, a phone app is offered to testers only.
  if (hasPhoneApp && (uri_scheme || isTester)) return 'phone';
  const isWanted = auto_launch_all || (auto_launch_non_chrome && !Platform.isChrome());
  const hasDesktopApp =
    (Platform.isOnWindows() && windows_app_url) || (Platform.isOnMacDesktop() && mac_app_url);
  // Testers not caught above get 'desktop' on whatever device, even when the site has no app.
  return (isWanted && hasDesktopApp) || isTester ? 'desktop' : undefined;
}
