import { formatter } from '../text/formatters';

/** How a currency is written: the client's language, its code in any case, and digits beyond its smallest unit. */
export interface AmountForm {
  readonly locale: string;
  readonly code: string;
  /** Rates are finer than prices: 1 for tenths of a cent. */
  readonly addedDecimalDigits?: number;
}

function formatOf({ locale, code, addedDecimalDigits = 0 }: AmountForm): Intl.NumberFormat {
  const currency = code.toUpperCase();
  const digits = digitsOf(currency) + addedDecimalDigits;
  return formatter(Intl.NumberFormat, locale, {
    style: 'currency',
    currency,
    minimumFractionDigits: digits,
    maximumFractionDigits: Math.max(digits, 6),
  });
}

/** The digits of a currency's smaller unit: 2 for cents. */
export const digitsOf = (currency: string): number =>
  formatter(Intl.NumberFormat, 'en', { style: 'currency', currency }).resolvedOptions()
    .maximumFractionDigits ?? 2;

/** An amount in the smallest unit, as people read it: 1234 is "$12.34". */
export function formatAmount(value: number, form: AmountForm): string {
  // As decimal text, so that no digit is lost on the way.
  const digits = digitsOf(form.code.toUpperCase());
  return formatOf(form).format(`${value}E-${digits}` as unknown as number);
}

/**
 * What somebody typed, in the smallest unit. The decimal sign is that of their language; a sign that groups thousands
 * counts as one too where it groups none: "12.34" is twelve and a bit in German as well. What is no number is 0.
 */
export function parseAmount(typed: string, form: AmountForm): number {
  const parts = formatOf(form).formatToParts(1234567.5);
  const decimal = parts.find(({ type }) => type === 'decimal')?.value ?? '.';
  const isPlain = decimal === '.' || typed.includes(decimal) || /^\D*\d{1,3}(\.\d{3})+\D*$/.test(typed);
  const separator = isPlain ? decimal : '.';
  const kept = [...typed].filter((sign) => /\d/.test(sign) || sign === separator).join('');
  const [whole = '', fraction = ''] = kept.split(separator);
  const unit = digitsOf(form.code.toUpperCase());
  const added = form.addedDecimalDigits ?? 0;
  const digits = fraction.padEnd(unit + added + 1, '0');
  // Rounded by its next digit, on the digits themselves.
  const rounded =
    Number(`${whole}${digits.slice(0, unit + added)}`) + Number(Number(digits[unit + added]) >= 5);
  return rounded / 10 ** added;
}

/** The sign of a currency by itself: "$" also for Canadian dollars, "kr." for Danish crowns. */
export function symbolOf(code: string): string {
  const currency = code.toUpperCase();
  const locale = currency === 'DKK' ? 'da' : 'en';
  const parts = formatter(Intl.NumberFormat, locale, {
    style: 'currency',
    currency,
    currencyDisplay: 'narrowSymbol',
  }).formatToParts(0);
  return parts.find(({ type }) => type === 'currency')?.value ?? currency;
}
