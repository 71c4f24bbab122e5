/*
 * Turns a small table of promo codes into the admin's rows, with ids counted from 1 in table
 * order, so new codes belong at the end.
 */
import type { PromoCode } from '../../src/admin/promo-codes/PromoCodes';

const CODES: readonly [code: string, discount: number, subscriptions: number, created: string][] = [
  ['LAUNCH25', 25, 184, '2026-09-01T09:00:00Z'],
  ['NONPROFIT', 50, 61, '2026-06-12T14:40:00Z'],
  ['WELCOMEBACK', 15, 9, '2026-05-03T07:15:00Z'],
  ['PARTNER-BRIGHTWATER-2025', 100, 1, '2025-11-18T16:02:00Z'],
];

export const seedPromoCodes = (): PromoCode[] =>
  CODES.map(([code, percentage_discount, subscription_count, created_at], index) => ({
    id: index + 1,
    code,
    percentage_discount,
    subscription_count,
    created_at,
  }));
