import type { ReactNode } from 'react';
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { ConferenceCallActions } from '@/meeting/state';
import { Site } from '@/session/site';
import { late } from '@/ui/loading/late';

const DesktopAppLauncher = late(async () => (await import('./DesktopAppLauncher')).DesktopAppLauncher);
const MobileAppModal = late(async () => (await import('./MobileAppModal')).MobileAppModal);

type Offer = 'phone' | 'desktop' | undefined;

/** The app that the site has for this device, and wants people to know of. */
export function appOffer(isTester: boolean): Offer {
  const { info = {}, auto_launch_all, auto_launch_non_chrome } = Site.get();
  const { ios_app_url, android_app_url, uri_scheme, windows_app_url, mac_app_url } = info;
  const hasPhoneApp = (Platform.isOnIos() && ios_app_url) || (Platform.isOnAndroid() && android_app_url);
  if (hasPhoneApp && (uri_scheme || isTester)) return 'phone';
  const isWanted = auto_launch_all || (auto_launch_non_chrome && !Platform.isChrome());
  const hasDesktopApp =
    (Platform.isOnWindows() && windows_app_url) || (Platform.isOnMacDesktop() && mac_app_url);
  return (isWanted && hasDesktopApp) || isTester ? 'desktop' : undefined;
}

type Props = {
  isBreakout?: boolean;
  /** Shows the offer to testers. */
  appInstallModalEnabled?: boolean;
  hasShownDownloadAppModal?: boolean;
  children: ReactNode;
};

/** Offers the site's app before a meeting opens in a browser, once in each visit. */
export function AppLaunchGate({
  isBreakout = false,
  appInstallModalEnabled = false,
  hasShownDownloadAppModal = false,
  children,
}: Props) {
  const offer = useStore(Site, () => appOffer(appInstallModalEnabled));
  const isInApp = Platform.isPhoneShell() || Platform.isDesktopShell();
  if (!offer || isBreakout || hasShownDownloadAppModal || isInApp || Platform.isIframe()) return children;
  const Content = offer === 'phone' ? MobileAppModal : DesktopAppLauncher;
  return <Content onClose={ConferenceCallActions.skipAppDownloadModal} />;
}
