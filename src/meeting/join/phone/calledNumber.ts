import { ConferenceCall } from '@/meeting/state';

/** Digits with the calling code, and the country in small letters. */
export interface CalledNumber {
  readonly country_code: string;
  readonly phone_number: string;
}

/** Where this meeting can call, in small letters. */
export const calledCountries = () =>
  ConferenceCall.getDialoutCountryCodes().map((code) => code.toLowerCase());

/** Nothing is typed yet. */
export function noNumber(): CalledNumber {
  const countries = calledCountries();
  return { country_code: countries.includes('us') ? 'us' : (countries[0] ?? 'us'), phone_number: '' };
}
