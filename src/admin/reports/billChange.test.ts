/*
 * Checks billChange with bills out of order, two in one month, and an older month that mustn't
 * count.
 */
import { expect, test } from 'vitest';
import { billChange, type Charges } from './BillChange';

/**
 * The date comes after the spread, so charges can't replace it.
 */
const bill = (billing_date: string, charges: Partial<Charges>): Charges => ({
  usage_charge: 0,
  subscription_charge: 0,
  one_time_charges: 0,
  storage_charge: 0,
  taxes: 0,
  current_charge_including_tax: 0,
  ...charges,
  billing_date,
});

test('the last bill is held beside that of the month before, whatever the order and the number of bills', () => {
  const bills = [
    bill('2027-01-01', { usage_charge: 700, taxes: 90, current_charge_including_tax: 790 }),
    bill('2026-11-01', { usage_charge: 9000, current_charge_including_tax: 9000 }),
    bill('2026-12-01', { usage_charge: 100, taxes: 100, current_charge_including_tax: 200 }),
    bill('2026-12-15', { storage_charge: 50, current_charge_including_tax: 50 }),
  ];
  // December comes to 200 + 50 = 250, so January's 790 is 540 more. Charges that didn't change are
  // left out.
  expect(billChange(bills)).toEqual({
    before: '2026-12',
    month: '2027-01',
    amount: 540,
    reasons: [
      { charge: 'usage_charge', amount: 600 },
      { charge: 'storage_charge', amount: -50 },
      { charge: 'taxes', amount: -10 },
    ],
  });
  // A single month has nothing to be compared with.
  expect(billChange(bills.slice(0, 1))).toBeUndefined();
});
