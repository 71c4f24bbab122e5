import type { FastifyRequest } from 'fastify';
import { touch } from '../../../ground/Memory';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import type { Account } from '../accounts/Account';
import { isResellerAdmin } from '../accounts/rights';
import { administration } from '../console/administration';
import { findCompany } from '../organizations/Company';

/** Everything in the console's list of hosts is about one company: the one that is named, or the administrator's own. */
export function scopeOf(service: Service, request: FastifyRequest, named?: unknown) {
  const { account, isReseller, company } = administration(service, request, named);
  return { account, isReseller, company: company ?? findCompany(service, account.organization_id) };
}

/** The host whom the console names by the id of their credentials. Those who may do more than the company's people aren't theirs. */
export function hostOf(
  { data }: Service,
  { company, isReseller }: ReturnType<typeof scopeOf>,
  id: unknown,
): Account {
  const found = data.accounts.find(
    (account) =>
      String(account.person.id) === String(id) &&
      account.organization_id === company.id &&
      !account.deleted_at,
  );
  if (!found) throw new Refusal(404, 'There is no such host.');
  if (isResellerAdmin(found) && !isReseller)
    throw new Refusal(403, 'Only a reseller administrator can do that.');
  return touch(found);
}
