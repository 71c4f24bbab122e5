import { Platform } from '@/core/platform';
import type { SiteInfo } from '@/session/site';

/** Whether an app of this brand hands its sign-in to the system's browser, and comes back from there. */
export const signsInByBrowser = (info: SiteInfo | undefined): boolean =>
  (Platform.isPhoneShell() && Boolean(info?.mobile_app_login_redirect_url)) ||
  (Platform.isDesktopShell() && Boolean(info?.desktop_app_login_redirect_url));
