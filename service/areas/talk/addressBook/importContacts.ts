import type { MessageId } from '../../../../src/locales';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import type { Account } from '../../people/accounts/Account';
import { shareOf } from '../../people/accounts/shareOf';
import { type ContactDetails, keysOf, type StoredContact } from './StoredContact';

/** An address book is always sent and searched whole: a larger one would keep everybody else waiting. */
const MOST_CONTACTS = 20_000;

/** Refuses more people than an address book, or a company's directory, has room for. */
export function checkRoom(
  { tables: { contacts } }: Pick<Service, 'tables'>,
  owner: Pick<StoredContact, 'account_id' | 'organization_id'>,
  added: readonly Partial<ContactDetails>[],
): void {
  if (contacts.count(owner) + added.length <= MOST_CONTACTS) return;
  const held = new Set(contacts.find(owner).flatMap(keysOf));
  const others = added.filter((contact) => !keysOf(contact).some((key) => held.has(key)));
  if (contacts.count(owner) + others.length > MOST_CONTACTS)
    throw new Refusal(422, `There is room for ${MOST_CONTACTS} contacts.`);
}

type Found = ReturnType<typeof import('./readContacts')['readContacts']>;

/** The people of a file that somebody brings. One that can't be read has none. */
export function contactsInFile(
  { workshop }: Pick<Service, 'workshop'>,
  { id, country }: Account,
  bytes: Uint8Array,
  kind: 'csv' | 'vcard',
): Promise<Found> {
  const read = workshop.tools<typeof import('./readContacts')>(new URL('./readContacts.ts', import.meta.url));
  return read(shareOf(id), 'readContacts', bytes, kind, country).catch(() => ({
    contacts: [],
    faults: [],
    hasWrongPhone: false,
    isTooLong: false,
  }));
}

/**
 * Notes the people of a file, except those who are in the address book already. Answers with those who are new, or with
 * the id of the text that says why there are none.
 */
export function importContacts(
  { tables, newId, transaction }: Pick<Service, 'tables' | 'newId' | 'transaction'>,
  owner: Pick<StoredContact, 'account_id' | 'organization_id'>,
  known: readonly Partial<ContactDetails>[],
  found: Found,
): StoredContact[] | { error: MessageId } {
  const held = new Set(known.flatMap(keysOf));
  const added: StoredContact[] = [];
  for (const contact of found.contacts) {
    const keys = keysOf(contact);
    if (keys.some((key) => held.has(key))) continue;
    for (const key of keys) held.add(key);
    added.push({ id: newId(), ...owner, ...contact });
  }
  if (!added.length && found.hasWrongPhone) return { error: 'address_book.error.invalid_phone_numbers' };
  if (!found.contacts.length && !found.faults.length)
    return { error: 'validations.contacts.invalid_file_format' };
  checkRoom({ tables }, owner, added);
  transaction(() => {
    for (const contact of added) tables.contacts.put(contact);
  });
  return added;
}
