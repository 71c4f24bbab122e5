import { readCsv } from '../../people/imports/readCsv';
import { MOST_IMPORTED, readVcards } from '../../people/imports/readVcards';
import type { LineFault } from '../../people/imports/refuseLines';
import { isExample } from '../../people/imports/templates';
import { ContactDetails, isReachable } from './StoredContact';
import { withWholeNumbers } from './wholeNumbers';

// Runs in the workshop, as all that opens strangers' files.

const READERS = {
  csv: readCsv,
  vcard: (bytes: Uint8Array) => readVcards(bytes).map((person, index) => ({ line: index + 1, person })),
};

/**
 * The people of a file who can be written to or called, and what is wrong with the others. `country` is where numbers
 * without the code of one belong.
 */
export function readContacts(bytes: Uint8Array, kind: keyof typeof READERS, country: string) {
  const people = READERS[kind](bytes);
  const isTooLong = people === undefined || people.length > MOST_IMPORTED;
  const contacts: ContactDetails[] = [];
  const faults: LineFault[] = [];
  const nameAt = new Map<string, string>();
  let hasWrongPhone = false;
  const isOther = ({ name, email }: ContactDetails) => {
    if (!email) return false;
    const [address, own] = [email.toLowerCase(), name.toLowerCase()];
    if (!nameAt.has(address)) nameAt.set(address, own);
    return nameAt.get(address) !== own;
  };
  for (const { line, person } of isTooLong ? [] : people) {
    if (isExample(person)) continue;
    const { data, error } = ContactDetails.safeParse(withWholeNumbers(person, country));
    if (error?.issues.some(({ path }) => String(path[0]).endsWith('phone'))) hasWrongPhone = true;
    const fault =
      error?.issues[0]?.message ||
      (!isReachable(data!) && 'Enter an email address or a phone number.') ||
      (!data!.name && 'The name is missing.') ||
      // One of the two would be lost. The same person twice is one.
      (isOther(data!) && 'Someone else in this file has the same email address.');
    if (fault) faults.push({ line, name: person.name, fault });
    else contacts.push(data!);
  }
  return { contacts, faults, hasWrongPhone, isTooLong };
}
