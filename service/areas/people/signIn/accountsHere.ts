import { partition } from 'es-toolkit';
import type { FastifyRequest } from 'fastify';
import type { Data } from '../../../ground/area';
import type { Account } from '../accounts/Account';
import { findByEmail, likelyOwners } from '../accounts/findByEmail';
import { splitHost } from '../site/addresses';

const MOST = 20;

/**
 * The accounts of an e-mail address, that of the company whose page this is first: people may have the same password at
 * several companies.
 */
export function accountsHere(data: Data, { host }: Pick<FastifyRequest, 'host'>, email: string): Account[] {
  const { company } = splitHost(data, host);
  const all = findByEmail(data, email);
  const candidates = new Set([...likelyOwners(all), ...all.toReversed()]);
  // Each costs the work of a password: whoever signs up again and again with an address slows nobody's sign-in.
  return partition(
    [...candidates].slice(0, MOST),
    ({ organization_id }) => organization_id === company.id,
  ).flat();
}
