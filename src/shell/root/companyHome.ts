import { RequestHelper } from '@/core/requests';
import { Organization } from '@/session/organization';
import { hostUrl } from '@/session/site';

/** Where the company's pages are, when it has an address of its own. */
export function companyHome(): URL | undefined {
  const { subdomain, domain } = Organization.get();
  return subdomain && domain ? new URL(hostUrl(`${subdomain}.${domain}`)) : undefined;
}

const firstLabel = (host: string) => host.split('.')[0];

/** Whether the company lives at another host than this one. */
export const livesElsewhere = (host: string): boolean =>
  companyHome() !== undefined && Organization.get('subdomain') !== firstLabel(host);

/** When another host than the page's answers the requests, the colours come from there too. */
export function followCompanyColors(): void {
  const base = new URL(RequestHelper.getApiUrl() || (companyHome() ?? location.origin));
  if (base.hostname !== location.hostname) RequestHelper.updateCssVars(companyHome()?.origin ?? base.origin);
}

/** An outside program asked for access: the query tells for which. */
export const oauthPath = (): string | undefined =>
  RequestHelper.getQueryStringValue('oauth') === '1'
    ? `/oauth/authorize${RequestHelper.getQueryString()}`
    : undefined;
