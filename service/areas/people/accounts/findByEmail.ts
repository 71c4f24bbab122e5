import { partition } from 'es-toolkit';
import type { Data } from '../../../ground/area';
import { touch } from '../../../ground/Memory';
import type { Account } from './Account';
import { ownsAddress } from './provedAddress';
import { findAccount } from './rights';

/** The accounts of an e-mail address: one in each company that knows it. */
export function findByEmail({ accounts }: Data, email: string): Account[] {
  const wanted = email.trim().toLowerCase();
  return accounts
    .filter(({ person, deleted_at }) => !deleted_at && person.email.toLowerCase() === wanted)
    .map(touch);
}

/** The first and the last ones: however often strangers sign up with an address, they hide nobody behind theirs. */
export const firstAndLast = (accounts: readonly Account[], most: number): readonly Account[] =>
  accounts.filter((_, place) => place < most / 2 || place >= accounts.length - most / 2);

/**
 * The accounts whose owner somebody vouches for. Until a mail has reached one of them any company may have said so, and
 * whoever has only typed this address can be the right one too.
 */
export function likelyOwners(accounts: readonly Account[]): readonly Account[] {
  const [vouched, others] = partition(accounts, (one) => ownsAddress(one, one.organization_id));
  return vouched.some((one) => ownsAddress(one)) ? vouched : [...vouched, ...firstAndLast(others, 4)];
}

/** Whether an address is known to be somebody's. Whoever has only typed it keeps nobody from an account of their own. */
export const hasOwner = (data: Data, email: string): boolean =>
  findByEmail(data, email).some((account) => ownsAddress(account));

/** The account of a person whom another one knows: a colleague, or whose address this is known to be. */
export function accountBehind(
  data: Data,
  { organization_id }: Account,
  { account_id, email }: { account_id?: number | null; email?: string | null },
): Account | undefined {
  const known = findAccount(data, account_id);
  if (known || !email) return known;
  const owners = findByEmail(data, email).filter((one) => ownsAddress(one, organization_id));
  return owners.find((one) => one.organization_id === organization_id) ?? owners[0];
}
