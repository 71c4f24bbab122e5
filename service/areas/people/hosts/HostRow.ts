/*
 * Turns a company's accounts into the rows of the administrators' host list. `backgroundOf` runs
 * once for a list and indexes numbers, departments, subscriptions and busy hosts; each `HostRow`
 * then finds its own by id instead of searching the data again. `hostColumns` ties the column
 * names of the list to the getters of a row, and `toJSON` gives the form that is sent. The
 * background is a snapshot, so make a new one for each list.
 */
import { EmailKind, UserRole } from '../../../../src/core/constants';
import type { Service } from '../../../ground/service';
import type { Account } from '../accounts/Account';
import type { Columns } from '../console/lists';
import type { Company } from '../organizations/Company';
import { type HostSubscription, subscriptionsOf } from './hostSubscriptions';

/** The names of roles in lists and files for administrators. */
export const ROLES = {
  [UserRole.ORGANIZER]: 'Host',
  [UserRole.ORGANIZATION_ADMIN]: 'Organization admin',
  [UserRole.RESELLER_ADMIN]: 'Reseller admin',
} as const;

/** What the rows of one list have in common, looked up once. */
export function backgroundOf(service: Service, company: Company) {
  const { data } = service;
  // Someone has to be inside: a meeting that was started and never ended, but that everybody has
  // left, doesn't make its host busy.
  const isBusy = ({ started_at, ended_at, participants }: (typeof data.meetings)[number]) =>
    started_at !== null && ended_at === null && participants.some(({ inside }) => inside);
  // Numbers are keyed by `feature_id`, not by `id`, because that is what an account's
  // `dial_in_ids` hold.
  return {
    numbers: new Map(data.dialInNumbers.map((number) => [number.feature_id, number])),
    departments: new Map(data.departments.map(({ id, label }) => [id, label])),
    subscriptions: new Map(subscriptionsOf(service, company).map((one) => [one.id, one])),
    busy: new Set(data.meetings.filter(isBusy).map(({ organizer_id }) => organizer_id)),
  };
}
type Background = ReturnType<typeof backgroundOf>;

/** A host as the table of a company's hosts finds and sorts them. Most of it is only worked out where it is asked for. */
export class HostRow {
  readonly account: Account;
  private readonly background: Background;

  constructor(account: Account, background: Background) {
    this.account = account;
    this.background = background;
  }

  get id() {
    return this.account.id;
  }
  get name() {
    return this.account.person.name;
  }
  get email() {
    return this.account.person.email;
  }
  get department() {
    // No department is looked up as 0. That, like an id that isn't found, gives an empty string,
    // so there is text to sort by in each row.
    return this.background.departments.get(this.account.department_id ?? 0) ?? '';
  }
  get access_code() {
    return this.account.conference_code;
  }
  get moderator_pin() {
    return this.account.person.pin;
  }
  get deleted_at() {
    return this.account.deleted_at;
  }
  get role() {
    return ROLES[this.account.role];
  }
  get dial_ins() {
    // Ids without a number are dropped and the order of the rest is kept: of [5, 9] with 9
    // unknown, the number for 5 remains.
    return this.account.dial_in_ids.flatMap((id) => this.background.numbers.get(id) ?? []);
  }
  get first_dial_in() {
    return this.dial_ins[0]?.international_format ?? '';
  }
  get plan() {
    // `plan` and `add_ons` split the same subscriptions by their `plan` field, so each one held
    // shows up in exactly one of the two.
    return this.products(({ plan }) => plan);
  }
  get add_ons() {
    return this.products(({ plan }) => !plan);
  }

  private products(isWanted: (subscription: HostSubscription) => boolean) {
    const { subscription_ids = [] } = this.account;
    // The background has just the subscriptions of this company, so an id from elsewhere adds no
    // name. With none left the result is an empty string.
    const held = subscription_ids.flatMap((id) => this.background.subscriptions.get(id) ?? []);
    return held
      .filter(isWanted)
      .map(({ product_name }) => product_name)
      .join(', ');
  }

  /** The host as the console gets it. Requests name it by its credentials, which go with the account. */
  toJSON() {
    // JSON.stringify calls this method by itself, so rows can be put into an answer as they are.
    const { account, background } = this;
    const { person, conference_call_settings: settings } = account;
    // A deleted host keeps name, email and access code in the list but loses the credentials id,
    // by which requests would name it. Only null counts as not deleted.
    const isGone = account.deleted_at !== null;
    return {
      id: account.id,
      account_credentials_id: isGone ? null : person.id,
      name: person.name,
      email: person.email,
      admin_login: account.role === UserRole.RESELLER_ADMIN,
      admin: account.role === UserRole.ORGANIZATION_ADMIN,
      department_id: account.department_id ?? null,
      department: account.department_id ?? null,
      access_code: account.conference_code,
      moderator_pin: person.pin,
      first_primary_dialin_number: isGone ? '' : this.first_dial_in,
      primary_dialins: this.dial_ins.map(
        ({ id, feature_id, location, country_code, international_format }) => ({
          id,
          feature_id,
          location,
          country_code,
          international_format,
        }),
      ),
      product_plans: this.plan,
      product_add_ons: this.add_ons,
      subscription_ids: account.subscription_ids ?? [],
      deleted_at: account.deleted_at,
      active_calls: background.busy.has(account.id),
      phone_number: person.phone_number ? [{ number: person.phone_number }] : [],
      country_code: account.country,
      disabled_email_types: settings.disabled_email_types?.[EmailKind.SUMMARIES] ? [EmailKind.SUMMARIES] : [],
      entry_chime: settings.entry_chime ?? false,
      name_announce: settings.name_announce ?? false,
      name_announce_on_exit: settings.name_announce_on_exit ?? false,
      name_announce_to_mods_only: settings.name_announce_to_mods_only ?? false,
      waiting_room_allowed: account.waiting_room_allowed,
      request_reference_number: account.request_reference_number ?? false,
    };
  }
}

/**
 * The values are names of `HostRow` getters, which can differ from what `toJSON` sends under the
 * same name: `department` is the label here but the id there, and the first number of a deleted
 * host is filled here but empty there.
 */
export const hostColumns: Columns<HostRow> = {
  account_id: 'id',
  name: 'name',
  email: 'email',
  department: 'department',
  access_code: 'access_code',
  moderator_pin: 'moderator_pin',
  first_primary_dialin_number: 'first_dial_in',
  role: 'role',
  plan: 'plan',
  add_ons: 'add_ons',
  deleted_at: 'deleted_at',
};
