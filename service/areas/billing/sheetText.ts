/*
 * Puts an invoice sheet's values into English: written chooses the form by the field a value
 * carries, and hands messages to say and days to longDay.
 */
import type { InvoiceSheet, SheetValue } from '../../../src/billing/accounts/InvoiceSheet';
import texts from '../../../src/locales/en/console';
import { formatAmount } from '../../../src/ui/money/amounts';

/** A text of the console in English, as papers and receipts say it. */
export function say(id: string, values: Readonly<Record<string, string>> = {}): string {
  // An id without a text is shown as it is.
  const text = (texts as Readonly<Record<string, string>>)[id] ?? id;
  // A placeholder without a value vanishes.
  return text.replace(/\{(\w+)\}/g, (_, name) => values[name] ?? '');
}

/**
 * A date without a time is read as midnight UTC; a zone further west would show the day before.
 */
const days = new Intl.DateTimeFormat('en-US', { dateStyle: 'long', timeZone: 'UTC' });
export const longDay = (date: string) => days.format(new Date(date));

/** A value of the sheet as people read it. */
export function written(
  value: SheetValue | undefined,
  { currency: code }: Pick<InvoiceSheet, 'currency'>,
): string {
  if (!value) return '';
  if ('text' in value) return value.text;
  if ('message' in value) return say(value.message);
  if ('count' in value) return value.count.toLocaleString('en');
  if ('percent' in value) return `${value.percent}%`;
  if ('day' in value) return longDay(value.day);
  // Only amounts are left here, and only they need the currency.
  return formatAmount(value.amount, {
    locale: 'en',
    code,
    ...(value.added && { addedDecimalDigits: value.added }),
  });
}
