const SCHEME = /^[a-z][a-z\d+.-]*:/i;
const HOST = /^(?:[\p{L}\p{N}-]+\.)+[\p{L}\p{N}-]+(?::\d+)?(?:[/?#]|$)/u;
const ALLOWED = ['http:', 'https:', 'mailto:', 'tel:'];

/**
 * Where a link leads that somebody else has written; nothing when it could do more than open a page, a letter or a
 * call. A bare host is a web address.
 */
export function linkAddress(written: string): string | undefined {
  const text = written.trim();
  const address = HOST.test(text) ? `https://${text}` : text;
  if (!SCHEME.test(address)) return undefined;
  try {
    const { protocol, href } = new URL(address);
    return ALLOWED.includes(protocol) ? href : undefined;
  } catch {
    return undefined;
  }
}
