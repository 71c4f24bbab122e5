/**
 * A place inside the client to go on to, as an address asked for it. Whatever browsers would read as another site
 * ("//other", "/\other", "https:other") is none.
 */
export function pathInside(wanted: unknown): string | undefined {
  const here = 'http://here';
  if (typeof wanted !== 'string' || !wanted.startsWith('/') || !URL.canParse(wanted, here)) return undefined;
  const { origin, pathname, search, hash } = new URL(wanted, here);
  return origin === here && !pathname.startsWith('//') ? pathname + search + hash : undefined;
}
