import { RequestHelper } from '@/core/requests';

/**
 * The address of a host: by https, but where this page came without it, as on one's own machine. There the hosts
 * that end as the page's own ("harbour.localhost:3000" beside "www.localhost:3000") are reached as it is.
 */
export function hostUrl(host: string | undefined): string {
  const own = new URL(RequestHelper.getFullUrl('/'));
  if (!host) return own.origin;
  const isBeside = host.split('.').at(-1) === own.host.split('.').at(-1);
  return `${isBeside ? own.protocol : 'https:'}//${host}`;
}
