import type { Service } from '../../../ground/service';
import { findAccount } from '../../people/accounts/rights';
import { findCompany } from '../../people/organizations/Company';
import { ownHostOf } from '../../people/site/addresses';
import { meetingByCode } from './findMeeting';

/**
 * Meetings' links lead to the brand's address; the sites that a company allows count at its own. So a link that somebody
 * puts into their page as it is leads there. Pages that use our script name the right address, and listen to no other.
 */
export function leadFrames(service: Service): void {
  const { data, http } = service;
  http.addHook('onRequest', async (request, reply) => {
    const { headers, host, protocol, url } = request;
    const [, code, query = ''] = /^\/conf\/call\/([\d-]+)(\?.*)?$/.exec(url) ?? [];
    if (!code || headers['sec-fetch-dest'] !== 'iframe' || headers['sec-fetch-site'] === 'same-origin')
      return;
    if (new URLSearchParams(query).has('events')) return;
    const organizer = findAccount(data, meetingByCode(service, code)?.organizer_id);
    const company = organizer && findCompany(service, organizer.organization_id);
    if (!company?.iframe_domains?.length) return;
    const own = ownHostOf(data, company, request);
    if (own !== host) return reply.redirect(`${protocol}://${own}${url}`);
  });
}
