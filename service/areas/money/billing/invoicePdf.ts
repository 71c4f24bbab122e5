/*
 * Draws an invoice sheet with pdfkit from top to bottom and gives back the finished file as one
 * buffer. All drawing shares the height `y`: `write` and `rule` draw at it without moving it, and
 * the caller adds what was used. That is how texts come to stand side by side. `keep` may start a
 * new page and set `y` back, so it has to come before the lines it makes room for.
 */
import { createRequire } from 'node:module';
import PdfDocument from 'pdfkit';
import type { InvoiceSheet, SheetValue } from '../../../../src/billing/accounts/InvoiceSheet';
import type { Language } from '../../../mails';
import * as texts from './sheetText';

/**
 * An ES module has no `require` of its own; this one finds the font files wherever the packages
 * are installed.
 */
const { resolve } = createRequire(import.meta.url);
const OURS = resolve('@expo-google-fonts/hanken-grotesk/400Regular/HankenGrotesk_400Regular.ttf');
const STRONG = resolve('@expo-google-fonts/hanken-grotesk/600SemiBold/HankenGrotesk_600SemiBold.ttf');
/** For names and signs that our own letters lack: Greek, Russian, rupees. */
const WIDE = resolve('dejavu-fonts-ttf/ttf/DejaVuSansCondensed.ttf');
/**
 * A single character outside these ranges sends the whole text to the wide font, where strong text
 * looks like any other.
 */
const IN_OURS = /^[\n -~\u00a0-\u017f\u1ea0-\u1ef9–—‘’“”•…−€]*$/;

/**
 * In points: 56 + 483 = 539 leaves about 56 on the right of an A4 page, and 780 is still above the
 * lower edge of a letter sheet, at 792.
 */
const LEFT = 56;
const WIDTH = 483;
const FOOT = 780;
const INK = '#1b1a17';
const QUIET = '#6b6860';

/** An invoice on paper, in the language of whoever opens it: A4, which also fits on a letter sheet. */
export function invoicePdf(sheet: InvoiceSheet, language: Language = 'en'): Promise<Buffer> {
  const say = (id: string, values?: Record<string, string>) => texts.say(id, values, language);
  const written = (value: SheetValue | undefined) => texts.written(value, sheet, language);
  const paper = new PdfDocument({
    size: 'A4',
    margin: 0,
    info: { Title: say('invoice.title', { id: sheet.number }), Author: sheet.brand },
    lang: language,
  });
  const chunks: Buffer[] = [];
  const done = new Promise<Buffer>((resolve, reject) => {
    paper.on('data', (chunk: Buffer) => chunks.push(chunk));
    paper.on('end', () => resolve(Buffer.concat(chunks)));
    paper.on('error', reject);
  });
  let y = 56;

  /** Text at a place; says how high it became. */
  function write(
    text: string,
    x: number,
    width: number,
    { size = 9, align = 'left' as 'left' | 'right', color = INK, isStrong = false } = {},
  ) {
    // The font and size have to be set before the text is measured below, since pdfkit measures
    // with the current ones.
    paper.font(!IN_OURS.test(text) ? WIDE : isStrong ? STRONG : OURS, size).fillColor(color);
    paper.text(text, x, y, { width, align, lineGap: 2 });
    return paper.heightOfString(text, { width, lineGap: 2 });
  }
  function rule(strong = false) {
    paper
      .moveTo(LEFT, y)
      .lineTo(LEFT + WIDTH, y)
      .lineWidth(strong ? 0.8 : 0.4)
      .strokeColor(strong ? INK : '#d6d3ca')
      .stroke();
  }
  /** Goes on to the next sheet of paper, where this one has no room for the given height. */
  function keep(height: number) {
    // With `y` at 760, a row of 24 would end at 784, so it goes to the top of a new page.
    if (y + height <= FOOT) return;
    paper.addPage();
    y = 56;
  }

  write(sheet.brand, LEFT, 240, { size: 14, isStrong: true });
  write(
    `${say('invoice.title', { id: sheet.number })}\n${texts.longDay(sheet.billing_date, language)}`,
    LEFT + 243,
    240,
    {
      align: 'right',
    },
  );
  y += 52;
  y += write(written({ amount: sheet.total }), LEFT, WIDTH, { size: 30, isStrong: true }) + 4;
  if (sheet.automatic_billing)
    y += write(say('invoice.totals.auto_billing_message'), LEFT, 320, { color: QUIET });
  y += 22;
  // Both addresses begin at the same height, so `y` goes back after each. The taller one then
  // decides: heights of 60 and 84 move it by 84 + 26.
  const heights = (
    [
      ['invoice.addresses.bill_from', sheet.from],
      ['invoice.addresses.bill_to', sheet.to],
    ] as const
  ).map(([title, lines], place) => {
    const x = LEFT + place * 243;
    const top = y;
    y += write(say(title), x, 230, { color: QUIET });
    for (const line of lines) y += write(line, x, 230);
    const height = y - top;
    y = top;
    return height;
  });
  y += Math.max(...heights) + 26;

  for (const { title, heads, rows } of sheet.parts) {
    // The last column, the amount, has no head. With two heads there are three columns of 96,
    // starting at 251, 347 and 443, and 187 is left for the name.
    const columns = heads.length + 1;
    const place = (column: number) => LEFT + WIDTH - (columns - column) * 96;
    const first = WIDTH - columns * 96 - 8;
    // Room for the title and a first row, so that a title doesn't end a page alone.
    keep(60);
    for (const [column, head] of [...heads, ''].entries())
      if (head) write(say(head), place(column), 96, { align: 'right', color: QUIET });
    y += write(say(title), LEFT, first, { isStrong: true }) + 4;
    rule(true);
    for (const [name, ...values] of rows) {
      keep(24);
      y += 6;
      // The values come first, at the same height as the name, because only the name's height
      // moves `y` on.
      for (const [column, value] of values.entries())
        write(written(value), place(column), 96, { align: 'right' });
      y += write(written(name), LEFT, first) + 5;
      rule();
    }
    y += 22;
  }

  // The sums and the closing lines stay together: five sums ask for 140, so they move to a new
  // page once `y` is past 640.
  keep(sheet.sums.length * 18 + 50);
  for (const [index, { title, amount }] of sheet.sums.entries()) {
    // The last sum is set larger and strong, so whoever makes the sheet must put the total due at
    // the end.
    const isLast = index === sheet.sums.length - 1;
    const size = isLast ? 12 : 9;
    write(written({ amount }), LEFT + 363, 120, { align: 'right', size, isStrong: isLast });
    y += write(say(title), LEFT + 243, 120, { size, color: isLast ? INK : QUIET }) + 5;
  }
  y += 18;
  if (sheet.payee) y += write(say('invoice.check_instructions', { vendor: sheet.payee }), LEFT, WIDTH) + 6;
  write(say('invoice.footer', { currency: sheet.currency.toUpperCase() }), LEFT, WIDTH, {
    size: 8,
    color: QUIET,
  });
  // Nothing can be drawn after this; it lets the stream end, which fulfils `done`.
  paper.end();
  return done;
}
