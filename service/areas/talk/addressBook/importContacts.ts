import type { MessageId } from '../../../../src/locales';
import type { Service } from '../../../ground/service';
import { type Imported, MOST_IMPORTED } from '../../people/imports/readVcards';
import { ContactDetails, isReachable, keysOf, type StoredContact } from './StoredContact';
import { withWholeNumbers } from './wholeNumbers';

/**
 * Notes the people of an uploaded file, except those who are in the address book already. Answers with those who are
 * new, or with the id of the text that says why there are none.
 */
export function importContacts(
  { tables: { contacts }, newId, transaction }: Pick<Service, 'tables' | 'newId' | 'transaction'>,
  owner: Pick<StoredContact, 'account_id' | 'organization_id'>,
  known: readonly Partial<ContactDetails>[],
  people: readonly Imported[],
  /** Where numbers without the code of a country belong. */
  country: string,
): StoredContact[] | { error: MessageId } {
  if (!people.length || people.length > MOST_IMPORTED)
    return { error: 'validations.contacts.invalid_file_format' };
  const held = new Set(known.flatMap(keysOf));
  const added: StoredContact[] = [];
  let hasWrongPhone = false;
  let isUnderstood = false;
  for (const person of people) {
    const { data, error } = ContactDetails.safeParse(withWholeNumbers(person, country));
    if (error?.issues.some(({ path }) => String(path[0]).endsWith('phone'))) hasWrongPhone = true;
    if (!data?.name || !isReachable(data)) continue;
    isUnderstood = true;
    const keys = keysOf(data);
    if (keys.some((key) => held.has(key))) continue;
    for (const key of keys) held.add(key);
    added.push({ id: newId(), ...owner, ...data });
  }
  if (!added.length && hasWrongPhone) return { error: 'address_book.error.invalid_phone_numbers' };
  if (!isUnderstood) return { error: 'validations.contacts.invalid_file_format' };
  transaction(() => {
    for (const contact of added) contacts.put(contact);
  });
  return added;
}
