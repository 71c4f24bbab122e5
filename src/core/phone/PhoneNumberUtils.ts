import {
  type CountryCode,
  getCountryCallingCode,
  isSupportedCountry,
  isValidPhoneNumber,
  type PhoneNumber,
  parsePhoneNumberFromString,
} from 'libphonenumber-js';

const upper = (country: string | null | undefined) => country?.toUpperCase() as CountryCode | undefined;
const known = (country: string | null | undefined) => {
  const code = upper(country);
  return code && isSupportedCountry(code) ? code : undefined;
};

/** The client's one access to what phone numbers mean. */
export const PhoneNumberUtils = {
  /** Without a country, digits alone are an international number that lacks its plus. */
  parsePhoneNumber(number: string, country?: string | null): PhoneNumber | undefined {
    const asTyped = country || number.startsWith('+');
    return parsePhoneNumberFromString(asTyped ? number : `+${number}`, known(country));
  },

  /** A number as it is kept, with the country that it is in: so the service is asked to call it. */
  targetOf: (phone_number: string) => ({
    country_code: PhoneNumberUtils.parsePhoneNumber(phone_number)?.country ?? '',
    phone_number,
  }),

  isValidPhoneNumber: (nationalNumber: string, country?: string | null): boolean =>
    isValidPhoneNumber(nationalNumber, known(country)),

  getCountryCallingCode(country: string | null | undefined, byDefault = '1'): string {
    const code = known(country);
    return code ? getCountryCallingCode(code) : byDefault;
  },

  /** Text that is no number stays as it is. */
  formatInternationalPhoneNumber(number: string | null | undefined, country?: string | null): string | null {
    if (!number) return null;
    return PhoneNumberUtils.parsePhoneNumber(number, country)?.formatInternational() ?? number;
  },
};
