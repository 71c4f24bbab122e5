/*
 * Works out whether a sign-in must go on at another address: the company's identity provider comes
 * first, then its own host; undefined means that the person may sign in here.
 */
import type { FastifyRequest } from 'fastify';
import type { Service } from '../../../ground/service';
import type { Account } from '../accounts/Account';
import { isResellerAdmin } from '../accounts/rights';
import { findCompany } from '../organizations/Company';
import { hostOf, splitHost } from '../site/addresses';

/** The address where a person has to sign in instead: their company's identity provider, or its own address. */
export function elsewhere(service: Service, request: FastifyRequest, account: Account): string | undefined {
  const company = findCompany(service, account.organization_id);
  const here = splitHost(service.data, request.host);
  // The brand's own host serves everybody, so only another company's address counts as elsewhere.
  // Reseller administrators are exempt from this, but not from their company's identity provider.
  const isElsewhere = here.base !== request.host && here.company !== company && !isResellerAdmin(account);
  if (!company.openid_provider && !isElsewhere) return undefined;
  const path = company.openid_provider ? '/auth/openid_connect?landing_url=%2F' : '/login/login';
  return `${request.protocol}://${hostOf(service.data, company, request)}${path}`;
}
