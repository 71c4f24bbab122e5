import { Logger } from '@/core/errors';
import { type Page, Platform, page as thisPage } from '@/core/platform';

/** The worker shows the notices that arrive while no page is open. It comes when the first screen is there. */
export function registerServiceWorker(page: Page = thisPage, platform = Platform): void {
  if (!platform.isServiceWorkersSupported() || platform.isNativeApp() || platform.isIframe()) return;
  const register = () =>
    page.navigator.serviceWorker
      .register('/service-worker.js')
      .catch((error) => Logger.warn('The service worker could not be registered.', error));
  if (page.document.readyState === 'complete') void register();
  else page.addEventListener('load', register, { once: true });
}
