import { Platform } from '@/core/platform';

/** How long after a part has come the next one needs no question: pages load their first ones without a pause. */
const SURE_MS = 2_000;
let cameAt = 0;

/**
 * Gets a part of the client. Firefox remembers for a page's life that a part didn't come, and never asks for it again: an
 * outage would cost it for the rest of the call. There it is asked for only when this file, which lies beside it, can be had.
 */
export async function whenServed<T>(load: () => Promise<T>): Promise<T> {
  if (Platform.isFirefox() && performance.now() - cameAt > SURE_MS) {
    const { status } = await fetch(import.meta.url, { method: 'HEAD', cache: 'no-store' });
    // a proxy answers for a service that is away
    if (status >= 500) throw new TypeError(`The client's files can't be had: ${status}`);
  }
  const part = await load();
  cameAt = performance.now();
  return part;
}
