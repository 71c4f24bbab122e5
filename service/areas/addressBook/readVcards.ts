/** One person of an imported file, in the file's own words. */
export type Imported = Record<string, string | undefined>;

/** Long lines are broken: after a "=" where letters are written as codes, else before a space. */
function unbroken(text: string): string[] {
  const lines: string[] = [];
  for (const line of text.split(/\r\n?|\n/)) {
    const last = lines.at(-1);
    if (last === undefined) lines.push(line);
    else if (last.endsWith('=') && /^[^:]*QUOTED-PRINTABLE/i.test(last))
      lines[lines.length - 1] = last.slice(0, -1) + line;
    else if (/^[ \t]/.test(line)) lines[lines.length - 1] += line.slice(1);
    else lines.push(line);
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
export function readVcards(text: string): Imported[] {
  const cards: Imported[] = [];
  let card: Imported | undefined;
  for (const line of unbroken(text)) {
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
