import type { Page } from '@/core/platform';

/** Where the client is: in the phone shell the route lives in the fragment. */
export function currentAddress(page: Page, inFragment = Boolean(page.phoneShell)): URL {
  const { href, origin, hash } = page.location ?? { href: 'http://localhost/', origin: '', hash: '' };
  return inFragment
    ? new URL(hash.slice(1) || '/', origin.startsWith('http') ? origin : href)
    : new URL(href);
}
