/** One source of a page's frame-ancestors, as "https://www.example.com" or "https://*.example.com". */
function matches(source: string, { protocol, hostname, port, origin }: URL): boolean {
  if (!source.includes('//*.')) return URL.canParse(source) && new URL(source).origin === origin;
  const wanted = source.replace('//*.', '//');
  if (!URL.canParse(wanted)) return false;
  const below = new URL(wanted);
  return below.protocol === protocol && below.port === port && hostname.endsWith(`.${below.hostname}`);
}

/** Whether pages of this origin may embed the client: the same ones whose frames the service's policy admits. */
export function isAllowedOrigin(origin: string | null | undefined): origin is string {
  if (!origin || !URL.canParse(origin)) return false;
  if (origin === window.location.origin) return true;
  const sources = (window.frameAncestors ?? '').split(' ').filter(Boolean);
  return sources.some((source) => matches(source, new URL(origin)));
}
