import { Platform, page } from '@/core/platform';

/** A system that has an app for the address shows it, or asks, well within this time. */
const ANSWER_MS = 2_000;
const SCHEME = /^(?!(javascript|data|vbscript|blob|file)$)[a-z][a-z0-9+.-]*$/i;

/** This meeting's address in the app of that scheme; nothing for what is no app's scheme. */
export const addressInApp = (scheme: string | undefined): string | undefined =>
  scheme && SCHEME.test(scheme) ? page.location.href.replace(/^https?/, scheme) : undefined;

/**
 * Hands an address to whatever app the system has for it. No browser says whether there is one: when the page loses
 * the focus, there is.
 */
export function openInApp(address: string, onFailed: () => void, onOpened: () => void): () => void {
  // there an unknown address would take the place of this page
  const tab = Platform.isFirefox() ? page.open(address, '_blank') : undefined;
  const end = (tell?: () => void) => {
    clearTimeout(timer);
    page.removeEventListener('blur', opened);
    if (tell) tab?.close();
    tell?.();
  };
  const opened = () => end(onOpened);
  const timer = setTimeout(() => end(onFailed), ANSWER_MS);
  if (tab === undefined) {
    page.addEventListener('blur', opened);
    page.location.href = address;
  } else if (tab === null) end(onFailed);
  return () => end();
}
