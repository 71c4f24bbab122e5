/** How long the browser's copy of a file is good, in milliseconds: later it may have been replaced. */
const CACHE_BUSTER_PERIOD = 14_400_000;

/** An address that somebody has signed is only good as it is. */
const SIGNED = /[?&](x-amz-|[^=&]*(signature|token|expires|policy|hmac|sig=))/i;

/** Where a file is loaded from. A stream names its parts itself, and stays as it is. */
export function cacheBustedUrl(url: string, isFile: boolean, now = Date.now()): string {
  if (!url) return '';
  const address = new URL(url, location.origin);
  if (isFile && /^https?:$/.test(address.protocol) && !SIGNED.test(address.search))
    address.searchParams.set('_timestamp', String(now - (now % CACHE_BUSTER_PERIOD)));
  return address.href;
}
