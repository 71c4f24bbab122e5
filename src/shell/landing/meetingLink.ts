import { Paths } from '@/core/constants';

/** Whether a pasted text is meant as an address rather than an access code. */
export const isLink = (text: string): boolean => /^https?:\/\//i.test(text.trim());

/**
 * The address of a meeting on this brand's site; nothing for any other. A company's host lies below the site's
 * domain, or is the domain itself where all runs on one host.
 */
export function meetingLink(text: string, domain: string | undefined, here = location): URL | undefined {
  if (!domain || !URL.canParse(text.trim())) return undefined;
  const url = new URL(text.trim());
  const isSafe = url.protocol === 'https:' || url.protocol === here.protocol;
  const isOurs = url.host === domain || url.host.endsWith(`.${domain}`);
  return isSafe && isOurs && url.pathname.startsWith(`${Paths.CALL}/`) ? url : undefined;
}
