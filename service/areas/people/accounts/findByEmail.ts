import type { Data } from '../../../ground/area';
import { touch } from '../../../ground/Memory';
import type { Account } from './Account';
import { findAccount } from './rights';

/** The accounts of an e-mail address: one in each company that knows it. */
export function findByEmail({ accounts }: Data, email: string): Account[] {
  const wanted = email.trim().toLowerCase();
  return accounts
    .filter(({ person, deleted_at }) => !deleted_at && person.email.toLowerCase() === wanted)
    .map(touch);
}

/** The account of a person whom another one knows: a colleague, or the one who has that address. */
export function accountBehind(
  data: Data,
  { organization_id }: Account,
  { account_id, email }: { account_id?: number | null; email?: string | null },
): Account | undefined {
  const known = findAccount(data, account_id);
  if (known || !email) return known;
  const accounts = findByEmail(data, email);
  return accounts.find((one) => one.organization_id === organization_id) ?? accounts[0];
}
