import { PhoneNumberUtils } from '@/core/phone';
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

/**
 * The number that somebody types behind the calling code of a country. A whole one, with its plus, is pasted there
 * too: it brings a calling code of its own.
 */
export function readNumber(text: string, country_code: string): CalledNumber {
  const digits = text.replace(/\D/g, '');
  const callingCode = PhoneNumberUtils.getCountryCallingCode(country_code);
  if (text.trim().startsWith('+')) {
    if (digits.startsWith(callingCode)) return { country_code, phone_number: digits };
    const whole = PhoneNumberUtils.parsePhoneNumber(`+${digits}`);
    const country = whole?.isValid() && whole.country?.toLowerCase();
    if (country && calledCountries().includes(country))
      return { country_code: country, phone_number: digits };
  }
  return { country_code, phone_number: digits && callingCode + digits };
}

/** The number as it is dialled from everywhere: without the zero that people put before it at home. */
export const dialled = (phone_number: string): string =>
  PhoneNumberUtils.parsePhoneNumber(phone_number)?.number.slice(1) ?? phone_number;
