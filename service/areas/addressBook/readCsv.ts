import Papa from 'papaparse';
import { type Imported, MOST_IMPORTED } from './readVcards';

/** What the columns are called here, in the example file, and by the mail programs that people come from. */
const COLUMNS: Record<string, readonly string[]> = {
  name: ['name', 'full name', 'display name', 'file as'],
  first: ['first name', 'given name'],
  last: ['last name', 'family name', 'surname'],
  email: ['email', 'e-mail', 'email address', 'e-mail address', 'e-mail 1 - value', 'email 1 - value'],
  mobile_phone: ['mobile phone', 'mobile', 'cell phone'],
  business_phone: ['business phone', 'work phone', 'office phone'],
  home_phone: ['home phone'],
  other_phone: ['other phone', 'phone', 'phone number', 'phone 1 - value', 'primary phone'],
};
const FIELDS = new Map(
  Object.entries(COLUMNS).flatMap(([field, names]) => names.map((name) => [name, field])),
);

/** Reads a table of people, with or without a line that names its columns: then they are name and address. */
export function readCsv(text: string): Imported[] {
  const { data } = Papa.parse<string[]>(text.replace(/^\uFEFF/, ''), {
    skipEmptyLines: 'greedy',
    // the titles, and one more than is taken
    preview: MOST_IMPORTED + 2,
  });
  const named = data[0]?.map((title) => FIELDS.get(title.trim().toLowerCase()));
  const hasTitles = named?.some(Boolean);
  const fields = hasTitles ? named! : ['name', 'email'];
  return data.slice(hasTitles ? 1 : 0).map((line) => {
    const row: Imported = {};
    for (const [at, field] of fields.entries()) if (field) row[field] ||= line[at]?.trim();
    return { ...row, name: row.name || [row.first, row.last].filter(Boolean).join(' ') || row.email };
  });
}
