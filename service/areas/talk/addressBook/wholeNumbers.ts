import { isSupportedCountry, parsePhoneNumberFromString } from 'libphonenumber-js';
import { PHONES } from '../../../../src/addressbook/contacts/Contact';

/** A number's digits as they are dialled from everywhere: at home, people leave out the code of their country. */
function wholeNumber(text: string, country: string): string {
  const digits = text.replace(/\D/g, '');
  if (text.trim().startsWith('+') || !isSupportedCountry(country)) return digits;
  const here = parsePhoneNumberFromString(text, country);
  if (!here?.isValid()) return digits;
  // "(415) 555-0112" could be one in Switzerland, too
  const isAmerican = here.countryCallingCode === '1' && digits.length === 10;
  const isWhole = parsePhoneNumberFromString(`+${digits}`)?.isValid();
  return isAmerican || !isWhole ? here.number.slice(1) : digits;
}

/** What somebody writes about a contact, with whole numbers. Those that are `held` already stay as they are. */
export const withWholeNumbers = (written: unknown, country: string, held: object = {}): object => {
  const fields = Object(written) as Record<string, unknown>;
  const numbers = PHONES.flatMap((phone) => {
    const text = fields[phone];
    const isNew = typeof text === 'string' && text !== (held as typeof fields)[phone];
    return isNew ? [[phone, wholeNumber(text, country)]] : [];
  });
  return { ...fields, ...Object.fromEntries(numbers) };
};
