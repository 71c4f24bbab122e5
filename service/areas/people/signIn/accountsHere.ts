import { partition } from 'es-toolkit';
import type { FastifyRequest } from 'fastify';
import type { Data } from '../../../ground/area';
import { passwordMatches } from '../../../ground/passwords';
import type { Account } from '../accounts/Account';
import { findByEmail, firstAndLast } from '../accounts/findByEmail';
import { ownsAddress } from '../accounts/provedAddress';
import { splitHost } from '../site/addresses';

const MOST = 20;

/**
 * The accounts of an e-mail address, that of the company whose page this is first: people may have the same password at
 * several companies.
 */
export function accountsHere(data: Data, { host }: Pick<FastifyRequest, 'host'>, email: string): Account[] {
  const { company } = splitHost(data, host);
  const [sure, others] = partition(findByEmail(data, email), (one) => ownsAddress(one));
  // Each costs the work of a password: whoever signs up again and again with an address slows nobody's sign-in.
  const candidates = [...sure, ...firstAndLast(others, MOST - sure.length)];
  return partition(candidates, ({ organization_id }) => organization_id === company.id).flat();
}

/** The account that the password belongs to; this takes as long for an address that nobody has. */
export async function accountOf(
  candidates: readonly Account[],
  password: string,
): Promise<Account | undefined> {
  if (candidates.length === 0) await passwordMatches(password, undefined);
  for (const account of candidates)
    if (await passwordMatches(password, account.password_hash)) return account;
  return undefined;
}
