/** Companies whose meetings run as watch parties. */
export const WATCH_PARTY_SUBDOMAINS: readonly string[] = (
  import.meta.env.VITE_WATCH_PARTY_SUBDOMAINS ?? 'watchparty'
).split(',');
