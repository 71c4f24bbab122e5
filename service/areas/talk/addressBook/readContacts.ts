import { readCsv } from '../../people/imports/readCsv';
import { MOST_IMPORTED, readVcards } from '../../people/imports/readVcards';
import { ContactDetails, isReachable } from './StoredContact';
import { withWholeNumbers } from './wholeNumbers';

// Runs in the workshop, as all that opens strangers' files.

const READERS = { csv: readCsv, vcard: readVcards };

/** The people of a file who can be written to or called. `country` is where numbers without the code of one belong. */
export function readContacts(bytes: Uint8Array, kind: keyof typeof READERS, country: string) {
  const people = READERS[kind](bytes);
  const isTooLong = people === undefined || people.length > MOST_IMPORTED;
  const contacts: ContactDetails[] = [];
  let hasWrongPhone = false;
  for (const person of isTooLong ? [] : people) {
    const { data, error } = ContactDetails.safeParse(withWholeNumbers(person, country));
    if (error?.issues.some(({ path }) => String(path[0]).endsWith('phone'))) hasWrongPhone = true;
    if (data?.name && isReachable(data)) contacts.push(data);
  }
  return { contacts, hasWrongPhone, isTooLong };
}
