import type { PromoCode } from './PromoCodes';

/** What keeps a promo code from being saved; the fields give their texts. */
export function checkPromoCode({
  code,
  percentage_discount: discount,
}: Partial<Record<keyof PromoCode, unknown>>): string | undefined {
  if (!String(code ?? '').trim()) return 'errors.validation.required.code';
  if (!String(discount ?? '').trim()) return 'errors.validation.required.percentage_discount';
  return /^(100|\d{1,2})$/.test(String(discount))
    ? undefined
    : 'errors.validation.invalid.percentage_discount';
}
