// @vitest-environment jsdom
import { cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import devices from '@/locales/en/app/devices.json';
import shell from '@/locales/en/common/shell.json';
import { InLanguage } from '@/ui/text/InEnglish';
import { getCountries } from './getCountries';
import { LanguageSelection } from './LanguageSelection';
import { chosenOptions, matches } from './options';

// Vitest lifts this mock above the imports, so the language test at the end works with two locales
// whatever the app really supports.
vi.mock('@/locales/supportedLocales', () => ({ SUPPORTED_LOCALES: ['en', 'de'] }));
afterEach(cleanup);

/**
 * The values differ in kind on purpose: text, a number and null, so that loose matching has
 * something to prove.
 */
const options = [
  { value: '5', label: 'Five' },
  { value: 1, label: 'Côte' },
  { value: null, label: 'None' },
];

// In the second case the first element is no object, so each value is looked up in turn: 9 finds
// nothing and drops out, and the labels follow the order of the value, not of the options.
// Undefined is looked up too and meets the option whose value is null, while null itself returns
// early with nothing.
it.each([
  ['a number that is the option’s text', 5, ['Five']],
  ['several, one of them unknown', [1, 9, '5'], ['Côte', 'Five']],
  ['no value where an option stands for none', undefined, ['None']],
  ['null', null, []],
  ['an option that has been read anew since', [{ value: '1', label: 'Cote' }], ['Côte']],
  ['an option that is not offered any more', { value: 7, label: 'Gone' }, ['Gone']],
])('chooses by %s', (_case, value, labels) =>
  expect(chosenOptions(options, value, {}).map(({ label }) => label)).toEqual(labels),
);

it('finds options by words and values, accents counting', () => {
  // "CÔT" is lowered to "côt" and found in "côte 1"; "cot" lacks the accent; "5" is found in "five
  // 5".
  const found = ['CÔT', 'cot', '5'].map(
    (typed) => options.filter((option) => matches(option, typed, {})).length,
  );
  expect(found).toEqual([1, 0, 1]);
});

it('lists every country once, by name', () => {
  const countries = getCountries();
  expect([countries.length, countries[0], new Set(countries.map(({ label }) => label)).size]).toEqual([
    249,
    { label: 'Afghanistan', value: 'AF' },
    249,
  ]);
});

it('tells its language once, and keeps a forced one', () => {
  const onChange = vi.fn();
  const picker = (forced?: string) => (
    <InLanguage messages={{ ...devices, ...shell }}>
      <LanguageSelection onChange={(locale) => onChange(locale)} forcedValue={forced} />
    </InLanguage>
  );
  const { rerender } = render(picker('de'));
  // Drawing again with the same forced locale must not call onChange a second time.
  rerender(picker('de'));
  const button = screen.getByRole<HTMLButtonElement>('button');
  expect([onChange.mock.calls, button.disabled, button.textContent]).toEqual([[['de']], true, 'Deutsch']);
  rerender(picker());
  expect(onChange.mock.lastCall).toEqual(['en']);
});
