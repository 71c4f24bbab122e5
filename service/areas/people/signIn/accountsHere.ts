import { partition } from 'es-toolkit';
import type { FastifyRequest } from 'fastify';
import type { Data } from '../../../ground/area';
import type { Account } from '../accounts/Account';
import { findByEmail } from '../accounts/findByEmail';
import { splitHost } from '../site/addresses';

/**
 * The accounts of an e-mail address, that of the company whose page this is first: people may have the same password at
 * several companies.
 */
export function accountsHere(data: Data, { host }: Pick<FastifyRequest, 'host'>, email: string): Account[] {
  const { company } = splitHost(data, host);
  return partition(findByEmail(data, email), (account) => account.organization_id === company.id).flat();
}
