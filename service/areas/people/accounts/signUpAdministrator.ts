import type { FastifyRequest } from 'fastify';
import type { Service } from '../../../ground/service';
import { languageOf } from '../../../mails';
import { type Account, newAccount } from './Account';
import { newAccessCode, newModeratorPin } from './accessCodes';
import type { NewPerson } from './readNewPerson';

/**
 * Adds the person who signs a new company up, and who administers it from then on. The password comes hashed:
 * nothing may happen between the checks that names are free and this. Those who are invited choose theirs later.
 */
export function signUpAdministrator(
  { data, newId }: Service,
  { session, headers }: FastifyRequest,
  organization_id: number,
  { name, email, gdpr_consent_date }: NewPerson,
  password_hash?: string,
  more: Partial<Account> = {},
): Account {
  const account = newAccount({
    id: newId(),
    organization_id,
    role: 'organization_admin',
    ...(password_hash && { password_hash }),
    person: { id: newId(), name, email, pin: newModeratorPin(), time_zone: session.timeZone ?? 'UTC' },
    language: languageOf({ data }, headers['accept-language']),
    conference_code: newAccessCode(data),
    dial_in_ids: data.dialInNumbers.slice(0, 1).map(({ feature_id }) => feature_id),
    gdpr_consent_date: gdpr_consent_date ?? null,
    ...more,
  });
  data.accounts.push(account);
  return account;
}
