import type { MultipartFile } from '@fastify/multipart';
import type { MessageId } from '../../../src/locales';
import type { Service } from '../../ground/service';
import { type Imported, MOST_IMPORTED } from './readVcards';
import { ContactDetails, isReachable, phonesOf, type StoredContact } from './StoredContact';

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
  if (!people.length || people.length > MOST_IMPORTED)
    return { error: 'validations.contacts.invalid_file_format' };
  const keysOf = (one: Partial<ContactDetails>) =>
    [one.email?.toLowerCase(), ...phonesOf(one)].filter(Boolean);
  const held = new Set(known.flatMap(keysOf));
  const added: StoredContact[] = [];
  let hasWrongPhone = false;
  let isUnderstood = false;
  for (const person of people) {
    const { data, error } = ContactDetails.safeParse(person);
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

/** Spreadsheets begin their "Unicode text" with a mark; older programs write in the letters of their country. */
function decode(bytes: Uint8Array): string {
  const [first, second] = bytes;
  if (first === 0xff && second === 0xfe) return new TextDecoder('utf-16le').decode(bytes);
  if (first === 0xfe && second === 0xff) return new TextDecoder('utf-16be').decode(bytes);
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(bytes);
  } catch {
    return new TextDecoder('windows-1252').decode(bytes);
  }
}

type Part = MultipartFile | { type: 'field'; fieldname: string; value: unknown };

/** The file that a form carries under a name, and what else stands in the form. */
export async function textOfFile(parts: AsyncIterable<Part>, field: string) {
  const found = { text: '', filename: '', fields: {} as Record<string, unknown> };
  for await (const part of parts) {
    if (part.type === 'field') {
      found.fields[part.fieldname] = part.value;
      continue;
    }
    const bytes = await part.toBuffer();
    if (part.fieldname === field) Object.assign(found, { text: decode(bytes), filename: part.filename });
  }
  return found;
}
