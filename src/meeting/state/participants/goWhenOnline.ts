import { RequestHelper } from '@/core/requests';

/** Opens an address as soon as there is a connection: without one the browser would show a page of its own. */
export function goWhenOnline(url: string): void {
  const go = () => RequestHelper.goToUrl(url);
  if (globalThis.navigator?.onLine === false) window.addEventListener('online', go, { once: true });
  else go();
}
