import { DialInNumberType } from '../../../../src/core/constants/dialInNumbers';
import type { DialInNumber } from '../../people/accounts/DialInNumber';
import { usualRates } from '../usage/usageRates';
import { places } from './places';

const HOW_MANY = 3000;
/** The accounts of the demo have some of these as their own, and its guests have called others. */
const first: [country: string, location: string, number: string][] = [
  ['US', 'Washington', '+1 202 555 0143'],
  ['US', 'San Francisco', '+1 415 555 0118'],
  ['CA', 'Toronto', '+1 416 555 0176'],
  ['GB', 'London', '+44 20 7946 0142'],
  ['IE', 'Dublin', '+353 20 910 0142'],
  ['DE', 'Berlin', '+49 30 23125 142'],
  ['FR', 'Paris', '+33 1 99 00 14 20'],
  ['SE', 'Stockholm', '+46 8 465 004 14'],
  ['AU', 'Sydney', '+61 2 5550 1420'],
  ['US', 'Toll-free', '+1 888 555 0119'],
];
/** What the minutes of a number cost goes by its group. A number without one is free. */
const groups = new Map<string, number>(
  usualRates('usd').map(({ name, grouped_billing_id }) => [name, grouped_billing_id]),
);

interface Place {
  country: string;
  city: string;
  /** A number with "#" for each digit that tells its lines apart. */
  form: string;
  group: number | null;
}

const everyPlace: Place[] = Object.entries(places).flatMap(([kind, lines]) =>
  lines
    .trim()
    .split('\n')
    .flatMap((line) => {
      const [head = '', cities = ''] = line.split(': ');
      const [country = '', calling, ...usual] = head.split(' ');
      return cities.split(', ').map((entry) => {
        const [, city = '', area, own] = /^(\D+) (\d+)(?: (.+))?$/.exec(entry) ?? [];
        const form = `+${calling} ${area} ${ownForm(own, usual.join(' '))}`;
        return { country, city, form, group: groups.get(kind) ?? null };
      });
    }),
);
const groupIn = new Map(everyPlace.map(({ country, city, group }) => [`${country} ${city}`, group]));

/** Some cities only add digits before the country's usual form, others bring all of their own. */
function ownForm(own: string | undefined, usual: string): string {
  if (!own) return usual;
  return own.includes('#') ? own : `${own} ${usual}`;
}

/** The n-th line of a place: spread out, as if there were others between them. */
function lineOf(form: string, n: number): string {
  const length = form.split('#').length - 1;
  const digits = String((17 + 23 * n) % 10 ** length).padStart(length, '0');
  let at = 0;
  return form.replaceAll('#', () => digits[at++]!);
}

/** Names of countries, by their two letters. */
export const countries = new Intl.DisplayNames('en', { type: 'region' });
const placed = (country: string, city: string, number: string) => ({
  country_code: country,
  location: city,
  formatted_location_and_country: `${city}, ${countries.of(country)}`,
  international_format: number,
  third_party_rate: '',
});

/** Personal numbers, one in each city: such a number calls one host, who shares it with nobody. */
export function seedPersonalNumbers(): DialInNumber[] {
  const cities = everyPlace.filter(({ group }) => group !== groups.get('toll_free'));
  return cities.map(({ country, city, form }, index) => ({
    id: 3_000_000 + index,
    feature_id: 4_000_000 + index,
    number_type: DialInNumberType.PERSONAL,
    // Far behind the lines that lead to meetings.
    ...placed(country, city, lineOf(form, 50)),
  }));
}

/** Believable numbers in many countries, which lead to nobody. */
export function seedNumbers(): DialInNumber[] {
  const numbers = new Map<string, [country: string, city: string]>(
    first.map(([country, city, number]) => [number, [country, city]]),
  );
  for (let n = 0; numbers.size < HOW_MANY && n < 100; n++)
    for (const { country, city, form } of everyPlace)
      if (numbers.size < HOW_MANY) numbers.set(lineOf(form, n), [country, city]);
  const rows = [...numbers].map(([number, [country, city]]) => ({ number, country, city }));
  const later = rows
    .slice(first.length)
    .sort((a, b) => a.country.localeCompare(b.country) || a.city.localeCompare(b.city));
  const forMeetings = [...rows.slice(0, first.length), ...later].map(({ number, country, city }, index) => ({
    // Two rows of ids far apart, and far from all that is made later on.
    id: index < first.length ? 301 + index : 1_000_000 + index,
    feature_id: index < first.length ? 401 + index : 2_000_000 + index,
    ...placed(country, city, number),
    grouped_billing_id: groupIn.get(`${country} ${city}`) ?? null,
  }));
  return [...forMeetings, ...seedPersonalNumbers()];
}
