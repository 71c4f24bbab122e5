/*
 * Holds lists of telephone numbers, joins each number with the billing group that prices it, and
 * answers searches and questions of visibility. Loaded records pass through updateList, which
 * orders them, and update, which adds the rate; billing groups come by an action of their own and
 * send a list that is already there through both again. Searches filter the ordered list, so
 * results keep its order. Each instance holds one list under its own name, while the billing
 * groups go to all of them.
 */
import type { SubscriptionBillingGroup } from '@/billing/billing-groups';
import { DIAL_IN_NUMBER_LOCALES, DialInNumberFilter, DialInNumberStatus } from '@/core/constants';
import { type AnyAction, Dispatcher, type Nothing } from '@/core/dispatcher';
import { recordsOf } from '@/core/records';
import { type IndexResult, type ListState, type RecordId, ResourceListStore } from '@/core/resources';
import { Account } from '@/session/account';
import type { DialInNumber } from './DialInNumber';
import { ISO_COUNTRIES } from './isoCountries';

declare module '@/core/resources' {
  interface ListResources {
    DIAL_IN_NUMBERS: DialInNumber;
    PERSONAL_DIAL_IN_NUMBERS: DialInNumber;
    MEETING_DIAL_IN_NUMBERS: DialInNumber;
    COMPANY_DIAL_IN_NUMBERS: DialInNumber;
  }
}
export type NumberList = `${'' | 'PERSONAL_' | 'MEETING_' | 'COMPANY_'}DIAL_IN_NUMBERS`;

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    /** The list of numbers is there, for those who look theirs up in it. */
    RECEIVE_DIAL_IN_NUMBERS: Nothing;
    REHOME_SUCCESS: Nothing;
    REHOME_ERROR: { error: string };
  }
}

interface SelectOption {
  readonly value: number | string;
  readonly label: string;
}
/**
 * A single number is INACTIVE, HIDDEN or VISIBLE, as #statusOf decides; ALL is no answer to that.
 */
export type DialInStatus = Exclude<DialInNumberStatus, 'ALL'>;

interface NumbersState extends ListState<DialInNumber> {
  readonly billingGroups: readonly SubscriptionBillingGroup[];
}

interface DialInNumberEvents {
  REHOME_REQUEST_STARTING: [];
  REHOME_REQUEST_DONE: [];
  REHOME_SUCCESS: [];
}

const USUAL_COUNTRY = 'US';

/**
 * The plus goes too: '+1 200 555 012' becomes '1200555012'.
 */
const digitsOf = (text: string) => text.replace(/\D/g, '');
const lower = (text: string | null | undefined) => (text ?? '').trim().toLowerCase();

/** The texts by which a number is found, worked out once: a list of thousands is searched at each key. */
const found = new WeakMap<DialInNumber, { place: string; number: string; international: string }>();
/**
 * Keeps each number both as written and as bare digits: '(02) 555-012' is stored as '(02) 555-012
 * 02555012', so either way of typing can match. The cache goes by object identity, so a record
 * must be replaced, not changed in place, for its texts to be worked out again.
 */
function textsOf(record: DialInNumber) {
  let texts = found.get(record);
  if (!texts) {
    const { formatted_location_and_country, number, international_format } = record;
    texts = {
      place: (formatted_location_and_country ?? '').toLowerCase(),
      number: `${number ?? ''} ${digitsOf(number ?? '')}`,
      international: `${international_format ?? ''} ${digitsOf(international_format ?? '')}`,
    };
    found.set(record, texts);
  }
  return texts;
}

/** Whether the texts of a number hold what was typed, however its digits are grouped there and here. */
const holds = (texts: string, wanted: string) =>
  texts.includes(wanted) ||
  (/^[\d\s()+./-]*\d[\d\s()+./-]*$/.test(wanted) && texts.includes(digitsOf(wanted)));

/**
 * Null, undefined, 0 and an empty text count as free. Until billing groups arrive each rate is
 * null, so all numbers pass as free and none as premium.
 */
const hasRate = ({ rate }: DialInNumber) => rate !== null && rate !== undefined && rate !== 0 && rate !== '';
const filters: Record<DialInNumberFilter, (record: DialInNumber) => boolean> = {
  [DialInNumberFilter.ALL_DIAL_IN_NUMBER]: () => true,
  [DialInNumberFilter.PRIMARY_DIAL_IN_NUMBER]: ({ id }) => Account.isPrimaryDialInNumber(id),
  [DialInNumberFilter.FREE_DIAL_IN_NUMBER]: (record) => !hasRate(record),
  [DialInNumberFilter.PREMIUM_DIAL_IN_NUMBER]: hasRate,
};

/**
 * Makes 7 and '7' the same group; null and undefined share the empty key.
 */
const groupKey = (id: unknown) => String(id ?? '');

/** The telephone numbers by which people reach meetings: a meeting's or the account's own first, then the country's. */
export class DialInNumbers extends ResourceListStore<NumberList, DialInNumberEvents, NumbersState> {
  #groups:
    | { of: readonly SubscriptionBillingGroup[]; byId: Map<string, SubscriptionBillingGroup> }
    | undefined;

  constructor(list: NumberList, dispatcher = Dispatcher) {
    super(list, { billingGroups: [] }, dispatcher);
  }

  /**
   * The request events carry the list's name, so only the store of that list passes them on.
   * REHOME_SUCCESS and REHOME_ERROR carry none, so each store that hears them emits.
   */
  protected override onEvent(action: AnyAction): void {
    const { type, requestType, result, error } = action as AnyAction & Record<string, unknown>;
    if (type === 'SUBSCRIPTION_BILLING_GROUPS_INDEX_SUCCESS') this.#takeRates(result as never);
    else if (type === 'REHOME_SUCCESS') this.emit('REHOME_SUCCESS');
    else if (type === 'REHOME_ERROR') this.emit('ERROR', error);
    else if (requestType === 'REHOME' && type === `${this._resource}_REQUEST_STARTING`)
      this.emit('REHOME_REQUEST_STARTING');
    else if (requestType === 'REHOME' && type === `${this._resource}_REQUEST_DONE`)
      this.emit('REHOME_REQUEST_DONE');
  }

  /** Numbers and prices arrive in either order. */
  #takeRates(groups: IndexResult<SubscriptionBillingGroup>): void {
    // Set before any record is mapped, because update finds its group through this.state. If no
    // numbers are loaded yet, the groups wait here for them.
    this.state = { ...this.state, billingGroups: recordsOf(groups) };
    if (!this.isLoaded()) return;
    // The order is worked out again too, so account data that came after the numbers is taken into
    // account. update returns copies, and its added fields are simply overwritten on a second
    // pass.
    const list = this.updateList(this.state.list).map((record) => this.update(record));
    this.state = { ...this.state, list };
    this.emit('CHANGE');
  }

  protected override updateList(result: IndexResult<DialInNumber>): readonly DialInNumber[] {
    const all = recordsOf<DialInNumber>(result);
    const byId = new Map(all.map((record) => [record.id, record]));
    // The account's entries point to numbers by phone_number_info_id, not by their own id. Their
    // order is kept, and an entry whose number is not in this list drops out.
    const own = Account.isLoaded() ? (Account.getPrimaryDialInNumbers() ?? []) : [];
    const country = (Account.isLoaded() && Account.getCountryCode()) || USUAL_COUNTRY;
    // A Set keeps the first place of each object, so a number that fits several groups stands
    // once, at its best rank. With own numbers 5 and 3, country SE and SE numbers 2, 4 and 6, the
    // ids 1 to 6 become 5, 3, 2, 4, 6, 1.
    return [
      ...new Set([
        ...all.filter(({ in_invitation }) => in_invitation),
        ...own.flatMap((entry) => byId.get(entry.phone_number_info_id) ?? []),
        ...all.filter(({ country_code }) => country_code === country),
        ...all,
      ]),
    ];
  }

  protected override update(record: DialInNumber): DialInNumber {
    const { organization_id, site_domain_id, grouped_billing_id } = record;
    const billingGroup = this.#groupOf(grouped_billing_id);
    return {
      ...record,
      organizationDedicated: (organization_id ?? null) !== null && !site_domain_id,
      billingGroup,
      rate: billingGroup?.rate ?? null,
    };
  }

  #groupOf(id: unknown): SubscriptionBillingGroup | undefined {
    const { billingGroups } = this.state;
    // The map is built once for each array of groups and shared by all records; a new array, told
    // by identity, makes it stale.
    if (this.#groups?.of !== billingGroups) {
      // The first entry of a group counts.
      const entries = billingGroups.map((one) => [groupKey(one.grouped_billing_id), one] as const);
      // A Map keeps the last value written for a key, so the entries go in backwards: with rates
      // '4.5' and then 9 for group 2, '4.5' is written last and stays.
      this.#groups = { of: billingGroups, byId: new Map(entries.reverse()) };
    }
    return this.#groups.byId.get(groupKey(id));
  }

  /** Whether a number is in use, and listed: for everybody, or for a company's people. */
  getDialInStatus(id: RecordId, organizationId?: RecordId | null): DialInStatus | undefined {
    const record = this.find(id);
    return record && this.#statusOf(record, organizationId);
  }
  getNumbersWithStatus = (organizationId?: RecordId | null) =>
    this.all().map((record) => ({ ...record, status: this.#statusOf(record, organizationId) }));
  isNumberHiddenFromOrganization = (id: RecordId, organizationId: RecordId) =>
    isHiddenFrom(this.find(id), organizationId);
  getNumbersHiddenFromOrganization = (organizationId: RecordId) =>
    this.all()
      .filter((record) => isHiddenFrom(record, organizationId))
      .map(({ id }) => id);

  /**
   * Inactive wins over hidden. Without an organization only display counts, so a number hidden
   * from organization 7 is HIDDEN when asked for 7 and VISIBLE when asked for nobody.
   */
  #statusOf(record: DialInNumber, organizationId?: RecordId | null): DialInStatus {
    if (!record.active) return DialInNumberStatus.INACTIVE;
    const isHidden = !record.display || (organizationId && isHiddenFrom(record, organizationId));
    return isHidden ? DialInNumberStatus.HIDDEN : DialInNumberStatus.VISIBLE;
  }

  /** Whether a number is found by a text, which is lower case already. */
  filterDialInNumbers(text: string, record: DialInNumber): boolean {
    // Looks at the international format, whereas searchAndFilter looks at the number field, so the
    // two can find different records for the same digits.
    const { place, international } = textsOf(record);
    return place.includes(text) || holds(international, text);
  }
  /** For a select, whose lines abbreviate the country. */
  isFoundBy(typed: string, id: RecordId): boolean {
    const record = this.find(id);
    return Boolean(record && this.filterDialInNumbers(lower(typed), record));
  }
  search = (text?: string | null) => {
    const wanted = lower(text);
    return this.all().filter((record) => this.filterDialInNumbers(wanted, record));
  };
  searchAndFilter = (text: string | null | undefined, filter: string | undefined) => {
    const wanted = lower(text);
    const passes = filters[filter as DialInNumberFilter];
    // An unknown or absent filter gives an empty list, not the whole one.
    if (!passes) return [];
    return this.all().filter((record) => {
      if (!passes(record)) return false;
      const { place, number } = textsOf(record);
      // An empty text is part of any text and so finds everything. Bare digits are tried only when
      // the typed text is digits and phone punctuation: '02 5-5-5' becomes 02555 and finds (02)
      // 555-012, while 'place 2' is not cut down to 2, which would match far too much.
      return place.includes(wanted) || holds(number, wanted);
    });
  };

  getFormattedLocationAndInternationalNumber(id: RecordId): string {
    const record = this.find(id);
    return record ? `${record.formatted_location_and_country} - ${record.international_format}` : '';
  }
  getSelectFormat = (): SelectOption[] =>
    this._convertToSelectFormat(this.all().filter(({ display }) => display));
  _convertToSelectFormat = (records: readonly DialInNumber[]): SelectOption[] =>
    records.map(({ id, location, country_code, international_format }) => ({
      value: id,
      label: `${location} - ${country_code} - ${international_format}`,
    }));
  getNumberLocales = (): SelectOption[] =>
    DIAL_IN_NUMBER_LOCALES.map((locale) => ({ value: locale, label: locale }));
  getIsoCountryCodes = (): SelectOption[] =>
    ISO_COUNTRIES.map(({ name, 'alpha-2': code }) => ({ value: code, label: `${name} - ${code}` }));
}

/**
 * The ids in the list are numbers and includes compares strictly, so '7' is parsed to 7 first. An
 * unknown record, or one without such a list, counts as not hidden.
 */
const isHiddenFrom = (record: DialInNumber | undefined, organizationId: RecordId) =>
  record?.organizations_hidden_from?.includes(Number.parseInt(String(organizationId), 10)) ?? false;

/** What the account can give its guests. Each other question has a list of its own, so that no answer takes another's numbers away. */
export const DialInNumbersStore = new DialInNumbers('DIAL_IN_NUMBERS');
/** Numbers under which one person can be called. */
export const PersonalNumbersStore = new DialInNumbers('PERSONAL_DIAL_IN_NUMBERS');
/** The numbers of one meeting, for everyone who got an invitation to it. */
export const MeetingNumbersStore = new DialInNumbers('MEETING_DIAL_IN_NUMBERS');
/** The numbers of one company, hidden ones too, as its administrators see them. */
export const CompanyNumbersStore = new DialInNumbers('COMPANY_DIAL_IN_NUMBERS');
