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

/** Those of them whose owner somebody vouches for, where there are any: all others have only typed this address. */
export function likelyOwners(accounts: readonly Account[]): readonly Account[] {
  const vouched = accounts.filter((account) => ownsAddress(account, account.organization_id));
  return vouched.length ? vouched : accounts.slice(-5);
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
