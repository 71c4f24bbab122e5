import { parseAmount } from '@/ui/money/amounts';

/** "12.5" is asked for as 1250: the service counts whole cents. A minus is meant: payments stand below 0. */
export function amountAsked(
  query: Readonly<Record<string, unknown>>,
  locale: string,
  code = 'usd',
): Readonly<Record<string, unknown>> {
  const { amount } = query;
  if (typeof amount !== 'string') return query;
  const value = parseAmount(amount, { locale, code });
  // The service finds nothing for what is no amount.
  if (value === undefined) return query;
  return { ...query, amount: /^\s*[-−–]/.test(amount) ? -value : value };
}
