/*
 * Checks what administrators set of a host and writes it into the account. `HostChanges` parses
 * the fields, all optional, and `changeHost` compares them with the service's data before it
 * writes. Its refusals are thrown, so a new check belongs above the call of `raise`, where the
 * changes begin. `undefined` means "leave it" throughout, and `given` takes such fields out before
 * they are merged.
 */
import { z } from 'zod';
import { EmailKind, UserRole } from '../../../../src/core/constants';
import { isCountry } from '../../../../src/ui/select/getCountries';
import { isTimeZone } from '../../../ground/isTimeZone';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import type { Account } from '../accounts/Account';
import { isFreeAccessCode } from '../accounts/accessCodes';
import { isPersonal, mayBeUsedBy } from '../accounts/DialInNumber';
import { EmailAddress, PersonName } from '../accounts/fields';
import { proved } from '../accounts/provedAddress';
import type { Company } from '../organizations/Company';
import { makeRoom } from './hostSubscriptions';

/**
 * Spaces go before the digits are counted: "123 4567" becomes "1234567" and passes with 7. The
 * result stays a string, which keeps leading zeros.
 */
const digits = (what: string) =>
  z
    .string()
    .transform((text) => text.replace(/\s/g, ''))
    .refine((text) => /^\d{7,19}$/.test(text), `${what} must have between 7 and 19 digits.`);
const ids = z.array(z.coerce.number()).max(50);

const TimeZone = z.string().refine(isTimeZone, 'There is no such time zone.');
const Country = z
  .string()
  .refine(isCountry, 'There is no such country. Its code has two letters, such as "GB".');

/** What administrators set of a host. Each is a field of its own, and whatever isn't there stays as it is. */
export const HostChanges = z
  .object({
    name: PersonName,
    email: EmailAddress,
    role: z.enum(UserRole),
    department_id: z.coerce.number().nullable(),
    access_code: digits('An access code'),
    moderator_pin: digits('A moderator PIN'),
    phone_number: z.string().regex(/^(\+\d{5,19})?$/, 'The phone number is not valid.'),
    country_code: Country,
    time_zone: TimeZone,
    locale: z.string().regex(/^[a-z]{2}(-[A-Za-z]{2,4})?$/),
    dialin_number_ids: ids,
    subscription_ids: ids,
    /** The administrator was asked about the places and the money that it takes. */
    raises_host_limits: z.boolean(),
    entry_chime: z.boolean(),
    name_announce: z.boolean(),
    name_announce_on_exit: z.boolean(),
    name_announce_to_mods_only: z.boolean(),
    waiting_room_allowed: z.boolean(),
    request_reference_number: z.boolean(),
    conference_summaries: z.boolean(),
  })
  .partial();
export type HostChanges = z.infer<typeof HostChanges>;

/**
 * Only name and email become mandatory; the other fields may still be missing.
 */
export const NewHost = HostChanges.required({ name: true, email: true });
export type NewHost = z.infer<typeof NewHost>;

/** An address by which its company knows somebody already. */
export const isTaken = ({ data }: Pick<Service, 'data'>, company: Company, email: string, except?: Account) =>
  data.accounts.some(
    (account) =>
      account !== except &&
      account.organization_id === company.id &&
      !account.deleted_at &&
      // most aren't even as long, which spares a file of thousands their letters
      account.person.email.length === email.length &&
      account.person.email.toLowerCase() === email.toLowerCase(),
  );

/** Looks at all changes first: either everything is changed, or nothing. `account` is already one of the company's. */
export function changeHost(service: Service, company: Company, account: Account, changes: HostChanges): void {
  const { data } = service;
  const { email, access_code, department_id, subscription_ids, dialin_number_ids } = changes;
  // The account itself is excepted, so sending its present address again, or with other capitals,
  // is no conflict.
  if (email !== undefined && isTaken(service, company, email, account))
    throw new Refusal(422, { email: ['A host with this email address already exists.'] });
  if (access_code !== undefined && !isFreeAccessCode(data, access_code, account.id))
    throw new Refusal(422, { access_code: ['This access code is already in use.'] });
  // Departments of all companies are in one list, so the id alone isn't enough: the company has to
  // match too.
  const isOwn = ({ id, organization_id }: (typeof data.departments)[number]) =>
    id === department_id && organization_id === company.id;
  // Null passes without a check and is written below, which takes the host out of its department.
  if (department_id && !data.departments.some(isOwn))
    throw new Refusal(422, { department: ['There is no such department.'] });
  // Stays undefined when the field wasn't sent, which keeps the present numbers. An empty list is
  // a change and removes them all.
  const dialIns = dialin_number_ids && dialInsOf(service, company, dialin_number_ids);
  // Needs the old subscriptions beside the new ones, so it has to run before the account is
  // written. What it returns is kept until all checks are through.
  const raise =
    subscription_ids &&
    makeRoom(service, company, subscription_ids, account.subscription_ids, changes.raises_host_limits);

  raise?.();
  const { person, conference_call_settings: settings } = account;
  // Has to come before `person` gets the new address, or the two would always be equal. A change
  // of capitals alone keeps the earlier proof.
  if (email !== undefined && email.toLowerCase() !== person.email.toLowerCase())
    account.proved_address = proved(email, 'company');
  // "pt-BR" gives "pt". If the site doesn't support that language, the account keeps the one it
  // has.
  const language = changes.locale?.slice(0, 2);
  // Without `given`, Object.assign would copy undefined over the fields that weren't sent. Null
  // does get through. Repeated subscriptions are stored once: [3, 3, 5] becomes [3, 5].
  Object.assign(
    account,
    given({
      role: changes.role,
      department_id,
      conference_code: access_code,
      country: changes.country_code,
      dial_in_ids: dialIns,
      subscription_ids: subscription_ids && [...new Set(subscription_ids)],
      waiting_room_allowed: changes.waiting_room_allowed,
      request_reference_number: changes.request_reference_number,
      language: language && data.site.supported_locales.includes(language) ? language : undefined,
    }),
  );
  Object.assign(
    person,
    given({
      name: changes.name,
      email,
      pin: changes.moderator_pin,
      phone_number: changes.phone_number,
      time_zone: changes.time_zone,
    }),
  );
  const { entry_chime, name_announce, name_announce_on_exit, name_announce_to_mods_only } = changes;
  const { conference_summaries } = changes;
  // The email types are merged on their own, because the outer spread would otherwise replace the
  // whole inner object and lose the settings of other types.
  account.conference_call_settings = {
    ...settings,
    ...given({ entry_chime, name_announce, name_announce_on_exit, name_announce_to_mods_only }),
    disabled_email_types: {
      ...settings.disabled_email_types,
      ...given({ [EmailKind.SUMMARIES]: conference_summaries }),
    },
  };
}

/** Only what is there: the other fields stay as they are. */
export const given = (fields: Record<string, unknown>) =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined));

/** The numbers that lead into meetings of this company, by either of their ids. */
function dialInsOf({ data }: Service, company: Company, wanted: readonly number[]): number[] {
  // A personal number, or one that this company may not use, counts as not found.
  const found = wanted.map((id) =>
    data.dialInNumbers.find(
      (number) =>
        (number.feature_id === id || number.id === id) &&
        !isPersonal(number) &&
        mayBeUsedBy(number, company.id),
    ),
  );
  // One bad id refuses the whole list. The check also tells the type system that no entry is
  // undefined below.
  if (!found.every((number) => number !== undefined))
    throw new Refusal(422, {
      dialin_number_ids: ['One of these numbers can’t be used for meetings. Choose another one.'],
    });
  // Stored by `feature_id`, whichever id was sent. For a number with `id` 7 and `feature_id` 70,
  // [7, 70] becomes [70].
  return [...new Set(found.map(({ feature_id }) => feature_id))];
}
