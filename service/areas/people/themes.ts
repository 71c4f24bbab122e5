import { lookVariables } from '../../../src/session/organization/companyLook';
import { defineArea } from '../../ground/area';
import { currentCompany } from './organizations/currentCompany';

/** The look of the company whose page this is, as variables that the client's own style sheets read. */
export default defineArea({
  start(service) {
    service.http.get('/themes/css_vars', { config: { embedded: true } }, (request, reply) => {
      const company = currentCompany(service, request);
      // A company without a theme of its own follows the site.
      const theme_id = company.theme_id ?? service.data.site.theme_id;
      const variables = Object.entries(lookVariables({ ...company, theme_id }));
      reply.type('text/css').header('cache-control', 'no-cache');
      return `:root { ${variables.map(([name, value]) => `${name}: ${value};`).join(' ')} }\n`;
    });
  },
});
