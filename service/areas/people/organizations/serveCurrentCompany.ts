import type { FastifyRequest } from 'fastify';
import type { Service } from '../../../ground/service';
import { companyAdministrator } from '../accounts/rights';
import { splitHost } from '../site/addresses';
import { type Company, findCompany, publicDocument } from './Company';
import { CompanyChanges, takePicture } from './companyChanges';
import { currentCompany } from './currentCompany';

type ById = { Params: { id: string } };

/** The company at whose address the page was opened. */
export function serveCurrentCompany(service: Service): void {
  const { http, data } = service;

  /**
   * The client leaves for "subdomain.domain" when the first label of its own host is another one. On a name that
   * isn't made that way ("localhost") there is no domain, and so nowhere to go; at an entrance no subdomain either.
   */
  const currentDocument = (request: FastifyRequest, company: Company) => {
    const { base, isEntrance } = splitHost(data, request.host);
    const subdomain = isEntrance ? undefined : request.hostname.split('.')[0];
    const domain = `${subdomain}.${base}` === request.host ? base : undefined;
    return { ...publicDocument(service, company, base), subdomain, domain };
  };

  http.get('/current_organization', (request) => currentDocument(request, currentCompany(service, request)));
  http.get<ById>('/current_organization/:id', (request) => {
    companyAdministrator(data, request.session, request.params.id);
    return currentDocument(request, findCompany(service, request.params.id));
  });
  http.put('/current_organization', (request) => {
    const company = currentCompany(service, request);
    companyAdministrator(data, request.session, company.id);
    const { primary_color, accent_color } = CompanyChanges.parse(request.body);
    if (primary_color !== undefined) company.primary_color = primary_color;
    if (accent_color !== undefined) company.accent_color = accent_color;
    return currentDocument(request, company);
  });
  http.put('/current_organization/upload_image', async (request) => {
    const company = currentCompany(service, request);
    companyAdministrator(data, request.session, company.id);
    await takePicture(service, request, company);
    return currentDocument(request, company);
  });
}
