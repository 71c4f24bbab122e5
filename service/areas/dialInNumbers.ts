import { defineArea } from '../ground/area';

declare module '../ground/area' {
  interface Data {
    /** The telephone numbers by which people can reach meetings. They are reserved for films and examples. */
    dialInNumbers: DialInNumber[];
  }
}

export interface DialInNumber {
  /** `phone_number_info_id` of an account's primary number. */
  id: number;
  /** By this the account and scheduled meetings name the number. */
  feature_id: number;
  country_code: string;
  location: string;
  formatted_location_and_country: string;
  international_format: string;
  third_party_rate: string;
}

const numbers: [country: string, location: string, countryName: string, number: string][] = [
  ['US', 'Washington', 'United States', '+1 202 555 0143'],
  ['US', 'San Francisco', 'United States', '+1 415 555 0118'],
  ['CA', 'Toronto', 'Canada', '+1 416 555 0176'],
  ['GB', 'London', 'United Kingdom', '+44 20 7946 0142'],
  ['IE', 'Dublin', 'Ireland', '+353 20 910 0142'],
  ['DE', 'Berlin', 'Germany', '+49 30 23125 142'],
  ['FR', 'Paris', 'France', '+33 1 99 00 14 20'],
  ['SE', 'Stockholm', 'Sweden', '+46 8 465 004 14'],
  ['AU', 'Sydney', 'Australia', '+61 2 5550 1420'],
];

export default defineArea({
  name: 'dialInNumbers',
  seed: () =>
    numbers.map(([country_code, location, country, international_format], index) => ({
      id: 301 + index,
      feature_id: 401 + index,
      country_code,
      location,
      formatted_location_and_country: `${location}, ${country}`,
      international_format,
      third_party_rate: '',
    })),
  start() {},
});
