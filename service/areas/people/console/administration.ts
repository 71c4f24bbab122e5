import type { FastifyRequest } from 'fastify';
import type { Service } from '../../../ground/service';
import type { Account } from '../accounts/Account';
import { companyAdministrator, isResellerAdmin, signedIn } from '../accounts/rights';
import { type Company, findCompany } from '../organizations/Company';

interface Administration {
  readonly account: Account;
  readonly isReseller: boolean;
  /** The one company that this is about; none where a reseller's administrator asks about all of them. */
  readonly company: Company | undefined;
}

/**
 * Every request of the console begins here: who asks, and about which company. The company's own administrators and
 * the reseller's pass, nobody else does. What a company's administrator names can only be their own company.
 *
 *   const { company } = administration(service, request);
 *   const mine = charges.find({ ...(company && { organization_id: company.id }) });
 */
export function administration(
  service: Service,
  request: FastifyRequest,
  named: unknown = companyNamedBy(request),
): Administration {
  const { data } = service;
  const own = signedIn(data, request.session).organization_id;
  const isAbout = named === undefined || named === '' ? undefined : named;
  const account = companyAdministrator(data, request.session, isAbout ?? own);
  const isReseller = isResellerAdmin(account);
  const company = isReseller && isAbout === undefined ? undefined : findCompany(service, isAbout ?? own);
  return { account, isReseller, company };
}

/** The same where one company is meant in any case: without a name it is the administrator's own. */
export function administeredCompany(service: Service, request: FastifyRequest, named?: unknown): Company {
  const { account, company } = administration(service, request, named ?? companyNamedBy(request));
  return company ?? findCompany(service, account.organization_id);
}

/** Lists name it "company", as the page's address does, or "organization_id"; changes say it in their body. */
function companyNamedBy({ query, body }: FastifyRequest): unknown {
  const { organization_id, company } = query as Record<string, unknown>;
  const inBody = typeof body === 'object' && body !== null && 'organization_id' in body;
  return organization_id ?? company ?? (inBody ? (body.organization_id ?? undefined) : undefined);
}
