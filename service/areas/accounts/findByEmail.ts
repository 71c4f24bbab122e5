import type { Data } from '../../ground/area';
import { touch } from '../../ground/Memory';
import type { Account } from './Account';

/** The accounts of an e-mail address: one in each company that knows it. */
export function findByEmail({ accounts }: Data, email: string): Account[] {
  const wanted = email.trim().toLowerCase();
  return accounts
    .filter(({ person, deleted_at }) => !deleted_at && person.email.toLowerCase() === wanted)
    .map(touch);
}
