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

/** Digits alone, or grouped as people group them: 1234567, 1,234,567, 1 234 567, 12,34,567. */
const WHOLE = /^(?:\d*|\d{1,3}([., '’])(?:\d{2,3}\1)*\d{3})$/;

/**
 * What somebody typed, in the smallest unit; undefined where it can be read in more than one way, or in none. A single
 * comma or point before one or two digits is the decimal sign in every language: people don't change how they write with
 * the language of a page. The language only tells whether "1,234" is a thousand and more.
 */
export function parseAmount(typed: string, form: AmountForm): number | undefined {
  const parts = formatOf(form).formatToParts(1234567.5);
  const signOf = (wanted: string) => parts.find(({ type }) => type === wanted)?.value ?? '';
  const text = withoutCurrency(typed, [form.code, symbolOf(form.code), signOf('currency')]);
  const precision = digitsOf(form.code.toUpperCase()) + (form.addedDecimalDigits ?? 0);
  const [, before = '', sign = '', after = ''] = /^(.*?)(?:([.,])(\d*))?$/.exec(text) ?? [];
  const isThousand = after.length === 3 && sign === signOf('group') && /^[1-9]\d{0,2}$/.test(before);
  // Where an amount has three decimals, "1,234" is either.
  if (isThousand && precision > 2) return undefined;
  const isGroup = isThousand || (after.length === 3 && before.includes(sign));
  const [whole, fraction] = isGroup ? [text, ''] : [before, after];
  if (!WHOLE.test(whole) || fraction.length > precision || (!isGroup && sign && whole.includes(sign)))
    return undefined;
  const digits = `${whole.replace(/\D/g, '')}${fraction.padEnd(precision, '0')}`;
  const value = Number(digits);
  return Number.isSafeInteger(value) ? value / 10 ** (form.addedDecimalDigits ?? 0) : undefined;
}

/** The number alone. A minus has no meaning here: what an amount does is said elsewhere. */
function withoutCurrency(typed: string, signs: readonly string[]): string {
  let text = typed.replace(/\s/g, ' ').trim().toLowerCase();
  for (const sign of signs.map((one) => one.toLowerCase()).sort((a, b) => b.length - a.length)) {
    if (sign && text.startsWith(sign)) text = text.slice(sign.length);
    else if (sign && text.endsWith(sign)) text = text.slice(0, -sign.length);
  }
  return text.trim().replace(/^[-−]\s*/, '');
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
