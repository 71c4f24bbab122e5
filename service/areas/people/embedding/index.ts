import { defineArea } from '../../../ground/area';
import { frameAncestors } from '../../../ground/frameAncestors';
import { pageGlobals } from '../../../ground/pageGlobals';
import { findAccount } from '../accounts/rights';
import { findCompany } from '../organizations/Company';
import { ownHostOf } from '../site/addresses';

export default defineArea({
  start(service) {
    const { data, http } = service;
    // The client talks to the same sites that may show it in a frame.
    pageGlobals.of(service).add((host) => ({
      frameAncestors: [...frameAncestors.of(service)].flatMap((tell) => tell(host)).join(' '),
    }));

    /** What the examples name. Only at the company's own address do the sites count that it allows. */
    http.get('/embedding/example', ({ host, session }) => {
      const account = findAccount(data, session.accountId);
      const company = account && findCompany(service, account.organization_id);
      return {
        brand: data.site.display_name,
        domain: company ? ownHostOf(data, company, { host }) : host,
        host: account?.id,
        code: account?.conference_code,
      };
    });
  },
});
