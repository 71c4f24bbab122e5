import { listResource } from '@/core/resources';

/** What customers enter for a lower price. */
export interface PromoCode {
  readonly id: number;
  readonly code: string;
  /** A whole number from 0 to 100. */
  readonly percentage_discount: number;
  /** Subscriptions that have it. */
  readonly subscription_count: number;
  readonly created_at: string | null;
}

declare module '@/core/resources' {
  interface ListResources {
    PROMO_CODES: PromoCode;
  }
}

export const { store: PromoCodesStore, actions: PromoCodeActions } = listResource(
  'PROMO_CODES',
  '/promo_codes',
  {
    required: ['code', 'percentage_discount'],
    check: ({ percentage_discount: discount }) =>
      discount === undefined || /^(100|\d{1,2})$/.test(String(discount))
        ? undefined
        : 'errors.validation.invalid.percentage_discount',
  },
);
