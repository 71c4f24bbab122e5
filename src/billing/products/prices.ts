import type { CatalogProduct } from './CatalogProduct';

const MONTHS = 12;

interface Terms {
  readonly isYearly?: boolean;
  /** What a year paid at once saves: 0.1 is a tenth. */
  readonly yearlyDiscount?: number;
  /** A promo code's discount, in percent. */
  readonly percentage?: number;
}

/** A share of an amount, in whole smallest units: halves go up, whatever binary fractions make of them. */
export const shareOf = (amount: number, share: number) => Math.round(Number((amount * share).toFixed(6)));

/** What one period of a product costs, for each host where it is priced so. The service charges by the same rule. */
export function priceOf(
  { initial_amount }: Pick<CatalogProduct, 'initial_amount'>,
  { isYearly = false, yearlyDiscount = 0, percentage = 0 }: Terms = {},
): number {
  const full = isYearly ? shareOf(initial_amount * MONTHS, 1 - yearlyDiscount) : initial_amount;
  return shareOf(full, (100 - percentage) / 100);
}
