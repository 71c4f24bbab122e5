import { UserRole } from '../../../src/core/constants/accounts';
import type { Data } from '../../ground/area';
import { touch } from '../../ground/Memory';
import { Refusal } from '../../ground/Refusal';
import type { Session } from '../../ground/Sessions';
import type { Account } from './Account';

/** The account of this id, unless it is gone. */
export function findAccount({ accounts }: Data, id: unknown): Account | undefined {
  const wanted = Number(id);
  // "07" and "7e0" name nobody; comparing numbers is what tens of thousands of accounts can afford at each request
  if (String(wanted) !== String(id)) return undefined;
  return touch(accounts.find((account) => account.id === wanted && !account.deleted_at));
}

/** Whose session this is; refuses guests, and whoever still owes the mailed code. */
export function signedIn(data: Data, session: Session): Account {
  const account = findAccount(data, session.accountId);
  if (!account) throw new Refusal(401, 'Please sign in first.');
  return account;
}

export const isResellerAdmin = ({ role }: Account) => role === UserRole.RESELLER_ADMIN;

/** Whether this account administers the company: its own as company administrator, each one as the reseller's. */
export const administers = (account: Account, organizationId: unknown) =>
  isResellerAdmin(account) ||
  (account.role === UserRole.ORGANIZATION_ADMIN &&
    String(account.organization_id) === String(organizationId));

export function companyAdministrator(data: Data, session: Session, organizationId: unknown): Account {
  const account = signedIn(data, session);
  if (!administers(account, organizationId))
    throw new Refusal(403, 'Only an administrator of this company can do that.');
  return account;
}

export function resellerAdministrator(data: Data, session: Session): Account {
  const account = signedIn(data, session);
  if (!isResellerAdmin(account)) throw new Refusal(403, 'Only a reseller administrator can do that.');
  return account;
}
