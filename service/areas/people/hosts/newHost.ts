/*
 * Makes the account of a new host and works out whether the company has room for one. addHost
 * checks the room, builds the account from the details of whoever adds it, lets changeHost apply
 * the wishes, and only then puts it among the accounts. It doesn't save; addHosts, for one, does
 * that itself after a batch.
 */
import { UserRole } from '../../../../src/core/constants';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { type Account, newAccount } from '../accounts/Account';
import { newAccessCode, newModeratorPin } from '../accounts/accessCodes';
import { proved } from '../accounts/provedAddress';
import type { Company } from '../organizations/Company';
import { changeHost, type HostChanges } from './hostChanges';
import { usualSubscriptions } from './hostSubscriptions';

export const LIMIT_REACHED = "You've met the maximum host limit";

/** How many more hosts a company may have. */
export function roomFor(
  { data }: Pick<Service, 'data'>,
  { id, organizer_limit, organizer_limit_locked }: Company,
) {
  if (!organizer_limit_locked || organizer_limit === null) return Number.POSITIVE_INFINITY;
  const living = data.accounts.filter(
    ({ organization_id, deleted_at }) => organization_id === id && !deleted_at,
  );
  // A limit may be below what the company has already: 5 allowed and 7 living gives -2, which
  // counts as 0.
  return Math.max(organizer_limit - living.length, 0);
}

/** A new host of the company, who has no password yet. What `changes` doesn't say is as with whoever adds them. */
export function addHost(
  service: Service,
  company: Company,
  by: Account,
  changes: HostChanges & { name: string; email: string },
): Account {
  const { data, newId } = service;
  if (roomFor(service, company) < 1) throw new Refusal(422, LIMIT_REACHED);
  const account = newAccount({
    id: newId(),
    organization_id: company.id,
    role: UserRole.ORGANIZER,
    language: by.language,
    country: by.country,
    conference_code: changes.access_code ?? newAccessCode(data),
    dial_in_ids: by.dial_in_ids.slice(0, 1),
    proved_address: proved(changes.email, 'company'),
    person: {
      id: newId(),
      name: changes.name,
      email: changes.email,
      pin: newModeratorPin(),
      time_zone: by.person.time_zone,
    },
  });
  // Comes before the push, so that a refusal thrown here leaves no half-made host in the data.
  // usualSubscriptions is asked only when `subscription_ids` is missing; an empty list stays empty
  // and means none.
  changeHost(service, company, account, {
    ...changes,
    // Invitations name a number even when none was chosen.
    dialin_number_ids: changes.dialin_number_ids?.length ? changes.dialin_number_ids : undefined,
    subscription_ids: changes.subscription_ids ?? usualSubscriptions(service, company),
  });
  data.accounts.push(account);
  return account;
}
