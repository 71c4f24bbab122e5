/*
 * Drives the stores as the program does, by dispatching actions, and then reads order, prices,
 * search results and visibility back from them. The stores are shared by all tests here, so the
 * account is set before each test and signed out after it. Helpers build records whose various ids
 * differ, so that a join on the wrong one shows in the result.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import type { DialInNumber } from './DialInNumber';
import { PersonalNumbersStore, DialInNumbersStore as store } from './DialInNumbersStore';

/**
 * The digits follow from the id: number 2 is '(02) 555-012' and, in international form, '+1 200
 * 555 012'.
 */
const number = (id: number, country_code: string, more: Partial<DialInNumber> = {}) =>
  ({
    id,
    // Three ids that must not be mixed up.
    feature_id: 100 + id,
    country_code,
    formatted_location_and_country: `Place ${id}, ${country_code}`,
    number: `(0${id}) 555-01${id}`,
    international_format: `+1 ${id}00 555 01${id}`,
    grouped_billing_id: id,
    active: true,
    display: true,
    ...more,
  }) as DialInNumber;
const receive = (...result: DialInNumber[]) => dispatch({ type: 'DIAL_IN_NUMBERS_INDEX_SUCCESS', result });
/**
 * The entry's own id is its position, not its group. In the price test below, a join on that id
 * would give number 2 the rate 9 instead of '4.5'.
 */
const prices = (...rates: [grouped_billing_id: number, rate: number | string][]) =>
  dispatch({
    type: 'SUBSCRIPTION_BILLING_GROUPS_INDEX_SUCCESS',
    result: rates.map(([grouped_billing_id, rate], id) => ({
      id,
      grouped_billing_id,
      rate,
      subscription_id: 1,
      free_usage: 0,
    })),
  });
const ids = (records: readonly DialInNumber[]) => records.map(({ id }) => id);
/**
 * primary(2, 5) is entry 2 for number 5; reading the wrong id would put number 2 first.
 */
const primary = (feature: number, phone_number_info_id: number) => ({
  id: feature,
  phone_number_info_id,
  international_format: '',
  formatted_location_and_country: '',
  third_party_rate: '',
});

beforeEach(() => {
  dispatch({
    type: 'RECEIVE_ACCOUNT',
    account: { id: 1, geoip_country_code: 'SE', primary_dialin_numbers: [primary(2, 5), primary(1, 3)] },
  });
});
afterEach(() => dispatch({ type: 'ACCOUNT_SIGN_OUT' }));

it("begins with the account's own numbers, then those of its country", () => {
  receive(...[1, 2, 3, 4, 5, 6].map((id) => number(id, id % 2 ? 'US' : 'SE')));
  expect(ids(store.all())).toEqual([5, 3, 2, 4, 6, 1]);
  expect(ids(store.searchAndFilter('', 'PRIMARY_DIAL_IN_NUMBER'))).toEqual([5, 3]);
  // Number 1 leads because it is in the invitation, although its country is not the account's.
  // Then come 3, which is the account's own, and 2, which is from SE; own number 5 is not in this
  // list and leaves no gap.
  receive(number(3, 'US'), number(2, 'SE'), number(1, 'US', { in_invitation: true }));
  expect(ids(store.all())).toEqual([1, 3, 2]);
});

it('answers each question from a list of its own', () => {
  dispatch({ type: 'PERSONAL_DIAL_IN_NUMBERS_INDEX_SUCCESS', result: [number(7, 'SE')] });
  receive(number(1, 'US'), number(2, 'US'));
  expect([ids(PersonalNumbersStore.all()), ids(store.all())]).toEqual([[7], [1, 2]]);
  // The typed text loses its leading space and is found in '+1 700 555 017'. The second answer is
  // false because that list holds no number 7, whatever is typed.
  expect([PersonalNumbersStore.isFoundBy(' 555 017', 7), store.isFoundBy('555', 7)]).toEqual([true, false]);
});

it('knows what a minute costs, whichever comes first', () => {
  const premium = () => ids(store.searchAndFilter('', 'PREMIUM_DIAL_IN_NUMBER'));
  receive(number(1, 'US'), number(2, 'US'), number(3, 'US'));
  expect(premium()).toEqual([]);
  prices([1, 0], [2, '4.5'], [2, 9]);
  expect([premium(), store.find(2)?.rate]).toEqual([[2], '4.5']);
  // The other order: the groups are held already, so number 2 gets its rate on arrival, and number
  // 4, which has no group, is free.
  receive(number(2, 'US'), number(4, 'US'));
  expect([premium(), ids(store.searchAndFilter('', 'FREE_DIAL_IN_NUMBER'))]).toEqual([[2], [4]]);
});

// Number 1 has the digits 01555011, so the searches for 02555 leave it out.
it.each([
  ['  PLACE 2 ', [2]],
  ['02555', [2]],
  ['(02) 555', [2]],
  ['02 5-5-5', [2]],
  ['', [1, 2]],
  ['nowhere', []],
])('finds "%s"', (text, expected) => {
  receive(number(1, 'US'), number(2, 'DE'));
  expect(ids(store.searchAndFilter(text, 'ALL_DIAL_IN_NUMBER'))).toEqual(expected);
});

it('says for whom a number is listed', () => {
  receive(
    number(11, 'US', { organizations_hidden_from: [7] }),
    number(12, 'US', { active: false }),
    number(13, 'US', { display: false }),
  );
  // The text '7' has to match the number 7 in organizations_hidden_from. Number 13 is hidden from
  // everybody by its display flag.
  expect(store.getNumbersWithStatus('7').map(({ status }) => status)).toEqual([
    'HIDDEN',
    'INACTIVE',
    'HIDDEN',
  ]);
  expect(store.getDialInStatus('11')).toBe('VISIBLE');
});

it('lists the countries as administrators know them', () => {
  const countries = store.getIsoCountryCodes();
  expect([countries.length, countries[0]]).toEqual([249, { value: 'AF', label: 'Afghanistan - AF' }]);
});
