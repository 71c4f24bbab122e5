import { readdirSync, readFileSync } from 'node:fs';
import { memoize } from 'es-toolkit';
import type { InvoiceSheet, SheetValue } from '../../../../src/billing/accounts/InvoiceSheet';
import texts from '../../../../src/locales/en/console';
import { formatAmount } from '../../../../src/ui/money/amounts';
import type { Language } from '../../../mails';

type Texts = Readonly<Record<string, string>>;

/** The console's texts in a language, which the client's build joins in a way of its own. */
const textsIn = memoize((language: Language): Texts => {
  if (language === 'en') return texts;
  const folder = new URL(`../../../../src/locales/${language}/console/`, import.meta.url);
  const files = readdirSync(folder).filter((name) => name.endsWith('.json'));
  return Object.assign(
    {},
    texts,
    ...files.map((name) => JSON.parse(readFileSync(new URL(name, folder), 'utf8'))),
  );
});

/** A text of the console, as papers and receipts say it. */
export function say(id: string, values: Texts = {}, language: Language = 'en'): string {
  const text = textsIn(language)[id] ?? id;
  return text.replace(/\{(\w+)\}/g, (_, name) => values[name] ?? '');
}

/** A group of numbers as people know it. Those that the reseller has made have no text, and are called by their names. */
export function groupName(name: string): string {
  const id = `billing_groups.names.${name}`;
  const text = say(id);
  return text === id ? name : text;
}

const daysIn = memoize(
  (language: Language) => new Intl.DateTimeFormat(language, { dateStyle: 'long', timeZone: 'UTC' }),
);
export const longDay = (date: string, language: Language = 'en') => daysIn(language).format(new Date(date));

/** An amount on paper. French groups thousands with a blank that the letters of our papers lack. */
export const money = (value: number, code: string, locale: Language, addedDecimalDigits = 0) =>
  formatAmount(value, { locale, code, ...(addedDecimalDigits && { addedDecimalDigits }) }).replaceAll(
    '\u202f',
    '\u00a0',
  );

/** A value of the sheet as people read it. */
export function written(
  value: SheetValue | undefined,
  { currency }: Pick<InvoiceSheet, 'currency'>,
  language: Language = 'en',
): string {
  if (!value) return '';
  if ('text' in value) return value.text;
  if ('message' in value) return say(value.message, {}, language);
  if ('count' in value) return value.count.toLocaleString(language).replaceAll('\u202f', '\u00a0');
  if ('percent' in value)
    return (value.percent / 100)
      .toLocaleString(language, { style: 'percent', maximumFractionDigits: 6 })
      .replaceAll('\u202f', '\u00a0');
  if ('day' in value) return longDay(value.day, language);
  return money(value.amount, currency, language, value.added);
}
