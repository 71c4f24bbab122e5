/*
 * Translates between stored hosts, the flat draft that the forms edit, and the attributes that are
 * sent. `newDraft` or `draftOf` begins a draft; `newHostAttributes` or `changedHostAttributes`
 * ends it, both building on `commonAttributes`. Mind that `conference_summaries` runs the other
 * way round from `summaries`: it is true when the mails are to be turned off. `fullSubscriptions`
 * looks at the chosen subscriptions alone: with a limit of 10 and 10 hosts counted, one is full
 * unless this host already holds it.
 */
import { EmailKind, UserRole } from '@/core/constants';
import { PhoneNumberUtils } from '@/core/phone';
import { Account } from '@/session/account';
import type { CompanySubscription } from '../companySubscriptions';
import { type HostDialIn, type OrganizationUser, OrganizationUsersStore, type UserAttributes } from '../data';

/** A host as the forms show one. */
export interface HostDraft {
  readonly name: string;
  readonly email: string;
  /**
   * Null when the host belongs to no department.
   */
  readonly department: number | null;
  readonly dialIns: readonly HostDialIn[];
  /** "+" and digits, as far as they are typed. */
  readonly phone: string;
  readonly country_code: string;
  readonly access_code: string;
  readonly moderator_pin: string;
  /**
   * A host has one plan at most, null for none; subscriptions that aren't plans are in `addOns`.
   */
  readonly plan: number | null;
  readonly addOns: readonly number[];
  readonly entry_chime: boolean;
  readonly name_announce: boolean;
  readonly name_announce_on_exit: boolean;
  readonly name_announce_to_mods_only: boolean;
  readonly waiting_room_allowed: boolean;
  /** E-mails with the summary of a meeting. */
  readonly summaries: boolean;
  readonly request_reference_number: boolean;
  /**
   * Sent as flags, not as it is: `admin` for an organization admin and, when a reseller admin
   * changes a host, `admin_login` for a reseller admin.
   */
  readonly role: UserRole;
  /** Sent for new hosts only. */
  readonly disable_velmora_welcome: boolean;
  /**
   * Empty until one is chosen; the form for new hosts then shows the usual one in its place.
   */
  readonly locale: string;
  readonly time_zone: string;
}

/** A new host; who adds them mostly sits in the same place. */
export const newDraft = (subscriptions: readonly CompanySubscription[]): HostDraft => {
  // A single plan is chosen beforehand, as there is nothing to decide; with two or more the choice
  // is left open. Add-ons all start out chosen.
  const plans = subscriptions.filter(({ plan }) => plan);
  return {
    name: '',
    email: '',
    department: null,
    dialIns: [],
    phone: '',
    country_code: Account.getCountryCode() ?? '',
    access_code: '',
    moderator_pin: '',
    plan: plans.length === 1 ? (plans[0]?.id ?? null) : null,
    addOns: subscriptions.filter(({ plan }) => !plan).map(({ id }) => id),
    entry_chime: true,
    name_announce: false,
    name_announce_on_exit: false,
    name_announce_to_mods_only: false,
    waiting_room_allowed: true,
    summaries: true,
    request_reference_number: false,
    role: UserRole.ORGANIZER,
    disable_velmora_welcome: false,
    locale: '',
    time_zone: Account.getPersonTimeZone() ?? '',
  };
};

/**
 * `newDraft([])` supplies what isn't read from the host: the locale, the time zone and the welcome
 * mail. Switches missing from the host count as off, even those that are on for a new one, such as
 * `entry_chime`.
 */
export function draftOf(user: OrganizationUser, subscriptions: readonly CompanySubscription[]): HostDraft {
  // Sorts the host's ids into plan and add-ons, which takes the company's list; an id that isn't
  // in that list doesn't reach the draft.
  const held = subscriptions.filter(({ id }) => user.subscription_ids?.includes(id));
  return {
    ...newDraft([]),
    name: user.name,
    email: user.email,
    department: user.department ?? null,
    dialIns: user.primary_dialins ?? [],
    phone: user.phone_number?.[0]?.number ?? '',
    country_code: user.country_code ?? '',
    access_code: user.access_code ?? '',
    moderator_pin: user.moderator_pin ?? '',
    plan: held.find(({ plan }) => plan)?.id ?? null,
    addOns: held.filter(({ plan }) => !plan).map(({ id }) => id),
    entry_chime: user.entry_chime ?? false,
    name_announce: user.name_announce ?? false,
    name_announce_on_exit: user.name_announce_on_exit ?? false,
    name_announce_to_mods_only: user.name_announce_to_mods_only ?? false,
    waiting_room_allowed: user.waiting_room_allowed ?? false,
    summaries: !user.disabled_email_types?.includes(EmailKind.SUMMARIES),
    request_reference_number: user.request_reference_number ?? false,
    role: user.role,
  };
}

/** The id by which accounts name a dial-in number; the list of numbers may know only its own id. */
export const dialInId = ({ feature_id, id }: HostDialIn) => feature_id ?? id;

/** A calling code alone is no number yet. Without one, a number is what people dial in the host's own country. */
export function phoneOf({ phone, country_code }: Pick<HostDraft, 'phone' | 'country_code'>): string {
  // Used for counting and as the fallback; the parser gets the text as typed, since a leading "+"
  // tells it that the calling code is included.
  const digits = phone.replace(/\D/g, '');
  // '+1' in the US has one digit and the calling code has one too, so nothing is sent. '+1555' has
  // four and goes on.
  if (digits.length <= PhoneNumberUtils.getCountryCallingCode(country_code).length) return '';
  // '030 901820' in Germany becomes '+4930901820'. What the parser can't read is still sent as "+"
  // and its digits, so that `hasWrongPhone` can object to it and it isn't silently dropped.
  return PhoneNumberUtils.parsePhoneNumber(phone.trim(), country_code)?.number ?? `+${digits}`;
}
export const hasWrongPhone = (draft: Pick<HostDraft, 'phone' | 'country_code'>) => {
  const phone = phoneOf(draft);
  // No country is needed, as `phoneOf` gives the international form. An empty number is fine
  // because the field is optional; one that can't be parsed counts as wrong, just like an invalid
  // one.
  return phone !== '' && !PhoneNumberUtils.parsePhoneNumber(phone)?.isValid();
};

/**
 * Add-ons 4 and 5 with plan 2 give [4, 5, 2]; without a plan, [4, 5].
 */
const subscriptionIdsOf = ({ plan, addOns }: HostDraft) => [...addOns, ...(plan === null ? [] : [plan])];

/** Subscriptions without a free place for this host. */
export const fullSubscriptions = (
  organizationId: number,
  draft: HostDraft,
  subscriptions: readonly CompanySubscription[],
  held: readonly number[] = [],
) =>
  subscriptions.filter(
    ({ id, host_limit }) =>
      subscriptionIdsOf(draft).includes(id) &&
      !held.includes(id) &&
      typeof host_limit === 'number' &&
      OrganizationUsersStore.getUserCountForSubscription(organizationId, id) >= host_limit,
  );

/** What both forms send. */
const commonAttributes = (draft: HostDraft): UserAttributes => ({
  name: draft.name.trim(),
  email: draft.email.trim(),
  department: draft.department,
  dialin_number_ids: draft.dialIns.map(dialInId),
  phone_number: phoneOf(draft),
  subscription_ids: subscriptionIdsOf(draft),
  entry_chime: draft.entry_chime,
  name_announce: draft.name_announce,
  name_announce_on_exit: draft.name_announce_on_exit,
  name_announce_to_mods_only: draft.name_announce_to_mods_only,
  waiting_room_allowed: draft.waiting_room_allowed,
  conference_summaries: !draft.summaries,
  request_reference_number: draft.request_reference_number,
});

/**
 * Codes and the choice about the welcome mail are sent for reseller admins only, and an empty code
 * is left out altogether: spreading `false` or '' adds no key.
 */
export const newHostAttributes = (draft: HostDraft): UserAttributes => ({
  ...commonAttributes(draft),
  admin: draft.role === UserRole.ORGANIZATION_ADMIN,
  country_code: draft.country_code,
  locale: draft.locale,
  time_zone: draft.time_zone,
  ...(Account.isResellerAdmin() && {
    disable_velmora_welcome: draft.disable_velmora_welcome,
    ...(draft.access_code && { access_code: draft.access_code }),
    ...(draft.moderator_pin && { moderator_pin: draft.moderator_pin }),
  }),
});

/** Codes that stay as they are aren't sent: older ones may be shorter than new ones must be. */
export const changedHostAttributes = (user: OrganizationUser, draft: HostDraft): UserAttributes => ({
  ...commonAttributes(draft),
  id: user.account_credentials_id ?? undefined,
  admin: draft.role === UserRole.ORGANIZATION_ADMIN,
  ...(Account.isResellerAdmin() && {
    admin_login: draft.role === UserRole.RESELLER_ADMIN,
    ...(draft.access_code !== user.access_code && { access_code: draft.access_code }),
    ...(draft.moderator_pin !== user.moderator_pin && { moderator_pin: draft.moderator_pin }),
  }),
});
