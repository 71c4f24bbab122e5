/*
 * Completes and parses an entered web address, and answers a message id unless it is http or
 * https.
 */
import type { MessageId } from '@/locales';

interface Options {
  optionalProtocol?: boolean;
  optionalPath?: boolean;
}

export function validateWebsiteURL(
  url: string | null | undefined,
  { optionalProtocol = true, optionalPath = true }: Options = {},
): MessageId | undefined {
  if (!url) return undefined;
  const address = optionalProtocol && !/^\w+:\/\//.test(url) ? `https://${url}` : url;
  const parsed = URL.canParse(address) ? new URL(address) : undefined;
  // A parsed address without a path still has '/', so a real path is longer than one character.
  const valid = parsed && /^https?:$/.test(parsed.protocol) && (optionalPath || parsed.pathname.length > 1);
  return valid ? undefined : 'validations.users.website_url_invalid';
}
