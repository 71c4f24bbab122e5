import { RequestHelper } from '@/core/requests';

/** The address of a host: by https, but for the hosts beside this page's own, which are reached as it is. */
export function hostUrl(host: string | undefined): string {
  const own = new URL(RequestHelper.getFullUrl('/'));
  if (!host) return own.origin;
  const isBeside = host === own.host || own.host.endsWith(`.${host}`) || host.endsWith(`.${own.host}`);
  return `${isBeside ? own.protocol : 'https:'}//${host}`;
}
