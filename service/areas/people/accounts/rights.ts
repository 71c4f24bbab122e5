import { UserRole } from '../../../../src/core/constants/accounts';
import type { Data } from '../../../ground/area';
import { touch } from '../../../ground/Memory';
import { Refusal } from '../../../ground/Refusal';
import type { Session } from '../../../ground/Sessions';
import type { Account } from './Account';

/** The account of this id, unless it is gone. */
export function findAccount({ accounts }: Data, id: unknown): Account | undefined {
  const wanted = Number(id);
  // "07" and "7e0" name nobody; comparing numbers is what tens of thousands of accounts can afford at each request
  if (String(wanted) !== String(id)) return undefined;
  return touch(accounts.find((account) => account.id === wanted && !account.deleted_at));
}

/** The account of a session; refuses guests, and people who still owe the mailed code. */
export function signedIn(data: Data, session: Session): Account {
  const account = findAccount(data, session.accountId);
  if (!account) throw new Refusal(401, 'Please sign in first.');
  return account;
}

/**
 * The same for what belongs to the person alone. An administrator who looks through the account is kept from it, and
 * so is whoever came with an API token.
 */
export function ownerOf(data: Data, session: Session): Account {
  const account = signedIn(data, session);
  if (session.administrator || session.token)
    throw new Refusal(403, 'Only the owner of this account can do that.');
  return account;
}

export const isResellerAdmin = ({ role }: Account) => role === UserRole.RESELLER_ADMIN;

/** Whether this account administers the company: its own as company administrator, each one as the reseller's. */
export const administers = (account: Account, organizationId: unknown) =>
  isResellerAdmin(account) ||
  (account.role === UserRole.ORGANIZATION_ADMIN &&
    String(account.organization_id) === String(organizationId));

/**
 * Whether a company, or the brand itself, would be left with people and nobody to look after them. Only those who leave
 * by themselves are asked: whoever removes others stays.
 */
export function isNeeded({ accounts }: Data, account: Account): boolean {
  const others = accounts.filter((one) => one !== account && !one.deleted_at);
  if (isResellerAdmin(account)) return others.length > 0 && !others.some(isResellerAdmin);
  const colleagues = others.filter(({ organization_id }) => organization_id === account.organization_id);
  return (
    account.role === UserRole.ORGANIZATION_ADMIN &&
    colleagues.length > 0 &&
    !colleagues.some((one) => administers(one, one.organization_id))
  );
}

/**
 * Whoever has signed in themselves. An API token stands in another site's page, where others can read it: it opens an
 * account, and leads to nothing that lasts longer than the token, nor to a company.
 */
export function inPerson(data: Data, session: Session): Account {
  const account = signedIn(data, session);
  if (session.token) throw new Refusal(403, 'Sign in yourself to do that.');
  return account;
}

/** Whether this session administers the company: what `administers` says of an account, a token doesn't give. */
export const sessionAdministers = (data: Data, session: Session, organizationId: unknown): boolean => {
  const account = findAccount(data, session.accountId);
  return account !== undefined && !session.token && administers(account, organizationId);
};

export function companyAdministrator(data: Data, session: Session, organizationId: unknown): Account {
  const account = inPerson(data, session);
  if (!administers(account, organizationId))
    throw new Refusal(403, 'Only an administrator of this company can do that.');
  return account;
}

export function resellerAdministrator(data: Data, session: Session): Account {
  const account = inPerson(data, session);
  if (!isResellerAdmin(account)) throw new Refusal(403, 'Only a reseller administrator can do that.');
  return account;
}
