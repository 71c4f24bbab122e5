import { Platform, page } from '@/core/platform';
import { RequestHelper } from '@/core/requests';

/** Where media go when nobody knows better. */
const HOME_REGION = 'ny';
/** The whole room waits for the answer. */
const PROBE_MS = 2_000;

/** Asks which region is nearest. Nothing when nobody can be asked, or the answer makes no sense. */
export async function probeRegion(): Promise<string | null> {
  const { regionProbe } = Platform.deployment;
  if (!regionProbe) return null;
  try {
    const response = await page.fetch(new URL('/_unlock', regionProbe.url), {
      credentials: 'omit',
      mode: 'cors',
      signal: AbortSignal.timeout(PROBE_MS),
    });
    const region = (response.ok && response.headers.get(regionProbe.header)) || '';
    return /^\w\w$/.test(region) ? region.toLowerCase() : null;
  } catch {
    return null;
  }
}

/** The region for the viewer's media: the address's, the one that the service insists on, or the nearest. */
export function chooseRegion(userRegion: string | undefined, nearest: string | null): string {
  const insisted = /^(.+)!$/.exec(userRegion ?? '')?.[1];
  return RequestHelper.getQueryStringValue('region') || insisted || nearest || HOME_REGION;
}
