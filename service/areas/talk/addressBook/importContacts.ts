import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import type { Account } from '../../people/accounts/Account';
import { shareOf } from '../../people/accounts/shareOf';
import { MOST_IMPORTED } from '../../people/imports/readVcards';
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

/** The people of a file that somebody brings. One without people, or with too many, is refused. */
export async function contactsInFile(
  { workshop }: Pick<Service, 'workshop'>,
  { id, country }: Account,
  bytes: Uint8Array,
  kind: 'csv' | 'vcard',
): Promise<Found> {
  const read = workshop.tools<typeof import('./readContacts')>(new URL('./readContacts.ts', import.meta.url));
  // A file that can't be read has nobody in it.
  const found = await read(shareOf(id), 'readContacts', bytes, kind, country).catch(() => undefined);
  if (found?.isTooLong)
    throw new Refusal(422, `A file can have ${MOST_IMPORTED} people. Put the others into a second file.`);
  if (!found?.contacts.length && !found?.faults.length)
    throw new Refusal(422, 'There are no people in this file.');
  return found;
}

/** Notes the people of a file, except those who are in the address book already. Answers with those who are new. */
export function importContacts(
  { tables, newId, transaction }: Pick<Service, 'tables' | 'newId' | 'transaction'>,
  owner: Pick<StoredContact, 'account_id' | 'organization_id'>,
  known: readonly Partial<ContactDetails>[],
  found: readonly ContactDetails[],
): StoredContact[] {
  const held = new Set(known.flatMap(keysOf));
  const added: StoredContact[] = [];
  for (const contact of found) {
    const keys = keysOf(contact);
    if (keys.some((key) => held.has(key))) continue;
    for (const key of keys) held.add(key);
    added.push({ id: newId(), ...owner, ...contact });
  }
  checkRoom({ tables }, owner, added);
  transaction(() => {
    for (const contact of added) tables.contacts.put(contact);
  });
  return added;
}
