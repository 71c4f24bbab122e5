import { decodeText } from '../../../../src/core/formats/decodeText';

/** One person of an imported file, in the file's own words. */
export type Imported = Record<string, string | undefined>;
/** The most people in one file: those who have more bring them in parts. */
export const MOST_IMPORTED = 10_000;

/**
 * Long lines are broken: after a "=" where letters are written as codes, else before a space. Only the new piece is ever
 * looked at: to look at the whole line each time would take minutes for one large picture.
 */
function unbroken(text: string): string[] {
  const lines: string[] = [];
  let isCoded = false;
  let goesOn = false;
  for (const piece of text.split(/\r\n?|\n/)) {
    const isFolded = !goesOn && /^[ \t]/.test(piece);
    const isNew = lines.length === 0 || !(goesOn || isFolded);
    if (isNew) isCoded = /^[^:]*QUOTED-PRINTABLE/i.test(piece);
    goesOn = isCoded && piece.endsWith('=');
    const words = piece.slice(isFolded ? 1 : 0, goesOn ? -1 : undefined);
    if (isNew) lines.push(words);
    else lines[lines.length - 1] += words;
  }
  return lines;
}

/** "=C3=85sa" is "Åsa". */
function decoded(value: string, parameters: readonly string[]): string {
  if (!parameters.some((one) => one.endsWith('QUOTED-PRINTABLE'))) return value;
  const codes = value.replace(/=([0-9A-F]{2})/gi, (_, code) =>
    String.fromCharCode(Number.parseInt(code, 16)),
  );
  const isLatin = parameters.some((one) => /^CHARSET=(ISO-8859|WINDOWS-125)/.test(one));
  return isLatin ? codes : Buffer.from(codes, 'latin1').toString();
}

const plain = (value: string) => value.replace(/\\n/gi, ' ').replace(/\\(.)/g, '$1').trim();

/** "Holm;Mira;Ann" is "Mira Ann Holm". */
function nameOf(value: string): string {
  const [family = '', given = '', more = ''] = value.split(/(?<!\\);/).map(plain);
  return [given, more, family].filter(Boolean).join(' ');
}

function phoneKind(parameters: readonly string[]): string {
  const kinds = parameters.join();
  if (/CELL|MOBILE/.test(kinds)) return 'mobile_phone';
  if (kinds.includes('WORK')) return 'business_phone';
  return kinds.includes('HOME') ? 'home_phone' : 'other_phone';
}

/**
 * Reads the cards that phones and mail programs export. Their versions (2.1, 3.0, 4.0) write lines and letters each in
 * its own way, and many programs keep to none of them: this takes what it understands, and leaves the rest.
 */
export function readVcards(file: Uint8Array): Imported[] {
  const cards: Imported[] = [];
  let card: Imported | undefined;
  for (const line of unbroken(decodeText(file))) {
    const colon = line.indexOf(':');
    const [property = '', ...parameters] = line.slice(0, Math.max(colon, 0)).toUpperCase().split(';');
    const name = property.split('.').pop();
    if (name === 'BEGIN') card = {};
    if (!card) continue;
    const value = () => decoded(line.slice(colon + 1), parameters);
    if (name === 'FN') card.name = plain(value()) || card.name;
    else if (name === 'N') card.name ||= nameOf(value());
    else if (name === 'ORG') card.company ??= plain(value().replaceAll(';', ' '));
    else if (name === 'EMAIL') card.email ??= plain(value());
    else if (name === 'TEL') card[phoneKind(parameters)] ??= plain(value());
    else if (name === 'END') {
      cards.push({ ...card, name: card.name || card.company });
      card = undefined;
    }
  }
  return cards;
}
