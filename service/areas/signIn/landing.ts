/** A path of this service to go on to: never another site, whatever the address asked for. */
export function landingPath(wanted: unknown): string {
  if (typeof wanted !== 'string' || !URL.canParse(wanted, 'http://here')) return '/';
  const { origin, pathname, search, hash } = new URL(wanted, 'http://here');
  // The address is read as browsers read it: "//other", "/\other" and "https:other" all leave the page.
  return origin === 'http://here' && !pathname.startsWith('//') ? `${pathname}${search}${hash}` : '/';
}
