import { defineArea } from '../ground/area';
import { currentCompany } from './organizations/currentCompany';

/** The look of the company whose page this is, as variables that the client's own style sheets read. */
export default defineArea({
  start(service) {
    service.http.get('/themes/css_vars', { config: { embedded: true } }, (request, reply) => {
      const { primary_color } = currentCompany(service, request);
      reply.type('text/css').header('cache-control', 'no-cache');
      return `:root {${primary_color ? ` --brand: ${primary_color}; ` : ''}}\n`;
    });
  },
});
