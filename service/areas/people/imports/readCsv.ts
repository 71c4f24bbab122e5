import Papa from 'papaparse';
import { decodeText } from '../../../../src/core/formats/decodeText';
import { type Imported, MOST_IMPORTED } from './readVcards';

// Runs in the workshop, as all that opens strangers' files.

/** What the columns are called here, in the example file, and by the mail programs that people come from. */
const COLUMNS: Record<string, readonly string[]> = {
  name: ['name', 'full name', 'display name', 'file as', 'anzeigename', 'nom complet', 'nombre completo'],
  first: ['first name', 'given name', 'vorname', 'prénom', 'nombre'],
  last: ['last name', 'family name', 'surname', 'nachname', 'nom', 'nom de famille', 'apellido', 'apellidos'],
  email: [
    ...['email', 'e-mail', 'email address', 'e-mail address', 'e-mail 1 - value', 'email 1 - value'],
    ...['e-mail-adresse', 'adresse e-mail', 'adresse de messagerie', 'courriel'],
    ...['correo electrónico', 'dirección de correo electrónico'],
  ],
  mobile_phone: [
    'mobile phone',
    'mobile',
    'cell phone',
    'mobiltelefon',
    'téléphone mobile',
    'teléfono móvil',
  ],
  business_phone: [
    ...['business phone', 'work phone', 'office phone'],
    ...['telefon geschäftlich', 'téléphone bureau', 'teléfono del trabajo'],
  ],
  home_phone: ['home phone', 'telefon privat', 'téléphone domicile', 'teléfono particular'],
  other_phone: [
    ...['other phone', 'phone', 'phone number', 'phone 1 - value', 'primary phone'],
    ...['telefon', 'téléphone', 'teléfono'],
  ],
};
/** The most letters of a table: as many people as are taken fit into it. */
const MOST_LETTERS = 5_000_000;

/** What stands between the columns, as the first line has it. */
function delimiterOf(text: string): string {
  const first = text.slice(0, text.indexOf('\n') + 1 || undefined);
  const counts = [',', ';', '\t'].map((sign) => [sign, first.split(sign).length] as const);
  return counts.reduce((most, one) => (one[1] > most[1] ? one : most))[0];
}

/** The field of each title, in small letters, that a column may have: `{ email: ['email', 'e-mail'] }`. */
export const titlesOf = (columns: Record<string, readonly string[]>) =>
  new Map(Object.entries(columns).flatMap(([field, names]) => names.map((name) => [name, field])));

/**
 * Reads a table with or without a line that names its columns: then they are the `usual` ones. Each row comes with its
 * `line`, as the program that it was written with counts them. Nothing where it is too long.
 */
export function readTable(
  file: Uint8Array,
  titles: ReadonlyMap<string, string>,
  usual: readonly string[],
  most: number,
): { readonly line: number; readonly row: Imported }[] | undefined {
  const written = decodeText(file);
  if (written.length > MOST_LETTERS) return undefined;
  const text = written.replace(/^\uFEFF/, '').replace(/\r\n?/g, '\n');
  const lines: { readonly line: number; readonly cells: readonly string[] }[] = [];
  let line = 0;
  Papa.parse<string[]>(text, {
    // The parser would find these out by reading everything several times over.
    delimiter: delimiterOf(text),
    newline: '\n',
    step({ data: cells }, parser) {
      line += 1;
      if (cells.some((cell) => cell.trim())) lines.push({ line, cells });
      // the titles, and one more than is taken
      if (lines.length === most + 2) parser.abort();
    },
  });
  const named = lines[0]?.cells.map((title) => titles.get(title.trim().toLowerCase()));
  const hasTitles = named?.some(Boolean);
  const fields = hasTitles ? named! : usual;
  return lines.slice(hasTitles ? 1 : 0).map(({ line, cells }) => {
    const row: Imported = {};
    for (const [at, value] of cells.entries()) {
      const field = fields[at];
      if (field) row[field] ||= value.trim();
    }
    return { line, row };
  });
}

const FIELDS = titlesOf(COLUMNS);

/** The people of a table with their lines, whatever the program calls its columns that it comes from. */
export const readCsv = (file: Uint8Array) =>
  readTable(file, FIELDS, ['name', 'email'], MOST_IMPORTED)?.map(({ line, row }) => ({
    line,
    person: { ...row, name: row.name || [row.first, row.last].filter(Boolean).join(' ') || row.email },
  }));
