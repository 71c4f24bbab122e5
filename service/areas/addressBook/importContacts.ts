import type { MultipartFile } from '@fastify/multipart';
import type { MessageId } from '../../../src/locales';
import type { Service } from '../../ground/service';
import type { Imported } from './readVcards';
import { ContactDetails, isReachable, phonesOf, type StoredContact } from './StoredContact';

const MOST = 10_000;

/**
 * Notes the people of an uploaded file, except those who are in the address book already. Answers with those who are
 * new, or with the id of the text that says why there are none.
 */
export function importContacts(
  { tables: { contacts }, newId, transaction }: Pick<Service, 'tables' | 'newId' | 'transaction'>,
  owner: Pick<StoredContact, 'account_id' | 'organization_id'>,
  known: readonly Partial<ContactDetails>[],
  people: readonly Imported[],
): StoredContact[] | { error: MessageId } {
  if (!people.length || people.length > MOST) return { error: 'validations.contacts.invalid_file_format' };
  const keysOf = (one: Partial<ContactDetails>) =>
    [one.email?.toLowerCase(), ...phonesOf(one)].filter(Boolean);
  const held = new Set(known.flatMap(keysOf));
  const added: StoredContact[] = [];
  let hasWrongPhone = false;
  for (const person of people) {
    const { data, error } = ContactDetails.safeParse(person);
    if (error?.issues.some(({ path }) => String(path[0]).endsWith('phone'))) hasWrongPhone = true;
    if (!data?.name || !isReachable(data)) continue;
    const keys = keysOf(data);
    if (keys.some((key) => held.has(key))) continue;
    for (const key of keys) held.add(key);
    added.push({ id: newId(), ...owner, ...data });
  }
  if (!added.length && hasWrongPhone) return { error: 'address_book.error.invalid_phone_numbers' };
  transaction(() => {
    for (const contact of added) contacts.put(contact);
  });
  return added;
}

/** The text of the file that a form carries under a name. Older programs write it in the letters of their country. */
export async function textOf(parts: AsyncIterable<MultipartFile | { type: 'field' }>, field: string) {
  let text = '';
  for await (const part of parts) {
    if (part.type !== 'file') continue;
    const bytes = await part.toBuffer();
    if (part.fieldname !== field) continue;
    try {
      text = new TextDecoder('utf-8', { fatal: true }).decode(bytes);
    } catch {
      text = new TextDecoder('windows-1252').decode(bytes);
    }
  }
  return text;
}
