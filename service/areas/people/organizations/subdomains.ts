import type { Data } from '../../../ground/area';
import { plainLetters } from '../../../ground/plainLetters';

/** Names that the brand keeps for itself. */
const RESERVED = ['www', 'app', 'api', 'mail', 'admin', 'support', 'status', 'help', 'localhost'];

/** Why a company can't have this address; nothing when it can. */
export function subdomainFault(
  { organizations }: Data,
  subdomain: string,
  except?: number,
): string | undefined {
  if (!/^[a-z0-9]([a-z0-9-]{1,61}[a-z0-9])$/.test(subdomain))
    return 'Use 3 to 63 lowercase letters, digits and hyphens, with a letter or digit at both ends.';
  // companies are asked for by id or by address: neither may look like the other
  if (/^\d+$/.test(subdomain)) return 'Use at least one letter.';
  const isTaken = organizations.some((company) => company.subdomain === subdomain && company.id !== except);
  return isTaken || RESERVED.includes(subdomain) ? 'This address is already in use.' : undefined;
}

/** An address made of the company's name that nobody has yet. */
export function proposeSubdomain(data: Data, name: string): string {
  const plain = plainLetters(name).slice(0, 40).replace(/-+$/, '');
  const base = plain.length >= 3 ? plain : `team-${plain || 'new'}`;
  for (let number = 1; ; number++) {
    const proposal = number === 1 ? base : `${base}-${number}`;
    if (!subdomainFault(data, proposal)) return proposal;
  }
}
