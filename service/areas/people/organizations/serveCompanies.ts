/*
 * Serves the list of companies, a single company, changes to it and its webhook endpoints. Each
 * route settles the caller's rights before it hands out a full document; only a lookup by
 * subdomain needs none, and it gives the public document. The domain in each answer is derived
 * from the host of the request.
 */
import type { FastifyRequest } from 'fastify';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { companyAdministrator } from '../accounts/rights';
import { administration } from '../console/administration';
import { splitHost } from '../site/addresses';
import { serveWebhooks } from '../site/webhooks';
import { findCompany, fullDocument, publicDocument } from './Company';
import { companiesPage } from './companiesPage';
import { changeCompany, takePicture } from './companyChanges';

type ById = { Params: { id: string } };

/** Companies as their administrators see and change them. */
export function serveCompanies(service: Service): void {
  const { http, data, newId } = service;
  const domainOf = ({ host }: FastifyRequest) => splitHost(data, host).base;

  http.get<{ Querystring: { search?: string } }>('/organization', (request, reply) => {
    const { account, isReseller } = administration(service, request);
    const search = String(request.query.search ?? '').toLowerCase();
    // A reseller sees all companies, others only their own. The search runs over name and
    // subdomain joined by a space, so "clinic har" finds Harbour Clinic with the subdomain
    // harbour. An empty search keeps everything.
    const mine = data.organizations.filter(
      (company) =>
        (isReseller || company.id === account.organization_id) &&
        (!search || `${company.name} ${company.subdomain}`.toLowerCase().includes(search)),
    );
    return companiesPage(service, request, reply, mine).map(({ figures, company }) => ({
      ...fullDocument(service, company, domainOf(request)),
      ...figures,
    }));
  });

  // Anybody may find a company by its address; its administrators see the rest by its id.
  http.get<ById & { Querystring: { subdomain_key?: string } }>('/organization/:id', (request) => {
    const { id } = request.params;
    // The subdomain is tried before the id, trimmed and in lower case, so "Harbour" finds harbour.
    const named = data.organizations.find(({ subdomain }) => subdomain === id.trim().toLowerCase());
    if (named) return publicDocument(service, named, domainOf(request));
    // A caller who says that this is an address gets a plain 404 here, not the refusal that the
    // check of rights by id would give a stranger.
    if (request.query.subdomain_key) throw new Refusal(404, 'There is no company at this address.');
    companyAdministrator(data, request.session, id);
    return fullDocument(service, findCompany(service, id), domainOf(request));
  });

  http.put<ById>('/organization/:id', async (request) => {
    const { id } = request.params;
    // Rights come before the lookup, so only those who pass can get its 404. The account is kept
    // because changeCompany lets resellers set more.
    const account = companyAdministrator(data, request.session, id);
    const company = findCompany(service, id);
    if (request.isMultipart()) await takePicture(service, request, company);
    else await changeCompany(service, company, account, request.body);
    return fullDocument(service, company, domainOf(request));
  });

  // These routes alone in this function ask fullDocument for the endpoints with their signing
  // tokens; the answers above leave them out.
  serveWebhooks(
    http,
    '/organization/:id',
    newId,
    ({ params, session }) => {
      companyAdministrator(data, session, params.id);
      return findCompany(service, params.id);
    },
    (company, request) => fullDocument(service, company, domainOf(request), true),
  );
}
