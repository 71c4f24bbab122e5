import type { MultipartFile } from '@fastify/multipart';
import { decodeText } from '../../../../src/core/formats/decodeText';
import type { MessageId } from '../../../../src/locales';
import type { Service } from '../../../ground/service';
import { type Imported, MOST_IMPORTED } from './readVcards';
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
    if (part.fieldname === field) Object.assign(found, { text: decodeText(bytes), filename: part.filename });
  }
  return found;
}
