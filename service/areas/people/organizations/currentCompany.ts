import type { FastifyRequest } from 'fastify';
import type { Service } from '../../../ground/service';
import { findAccount } from '../accounts/rights';
import { splitHost } from '../site/addresses';
import { type Company, findCompany } from './Company';

/** The signed-in account's company, else the one whose address this is. */
export function currentCompany(service: Service, { session, host }: FastifyRequest): Company {
  const account = findAccount(service.data, session.accountId);
  return account ? findCompany(service, account.organization_id) : splitHost(service.data, host).company;
}
