/*
 * Shows a page offering the site's app instead of the meeting, or passes the children through when
 * there is nothing to offer. appOffer picks between two screens, each imported only when needed.
 */
import type { ReactNode } from 'react';
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { ConferenceCallActions } from '@/meeting/state';
import { Site } from '@/session/site';
import { late } from '@/ui/loading/late';
import { appOffer } from './appOffer';

const DesktopAppLauncher = late(async () => (await import('./DesktopAppLauncher')).DesktopAppLauncher);
const MobileAppModal = late(async () => (await import('./MobileAppModal')).MobileAppModal);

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
  // Even a tester gets the children directly in a breakout room, an iframe or either app shell.
  if (!offer || isBreakout || hasShownDownloadAppModal || isInApp || Platform.isIframe()) return children;
  const Content = offer === 'phone' ? MobileAppModal : DesktopAppLauncher;
  // No state is kept here: the offer goes away when hasShownDownloadAppModal or another input
  // changes.
  return <Content onClose={ConferenceCallActions.skipAppDownloadModal} />;
}
