// @vitest-environment jsdom
import { cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, it } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { InEnglish } from '@/ui/text/InEnglish';
import type { DialInNumber } from './DialInNumber';
import { DialInNumberRow } from './DialInNumberRow';
import { DialInNumbersStore } from './DialInNumbersStore';

afterEach(() => {
  cleanup();
  dispatch({ type: 'ACCOUNT_SIGN_OUT' });
});

// Included minutes count until they are used up: 499 of 500 still reads 'Included', 500 of 500
// shows the price. A rate is shown as a hundredth of itself with three decimals, so 10.5 becomes
// 0.105 and '45' becomes 0.450.
it.each([
  ['minutes are left', { rate: 10.5, free_usage: 500, used: 499 }, 'Included'],
  ['they are used up', { rate: 10.5, free_usage: 500, used: 500 }, 'DKK 0.105 / min / caller'],
  ['none are included', { rate: '45', free_usage: 0, used: 9 }, 'DKK 0.450 / min / caller'],
  ['minutes cost nothing', { rate: 0, free_usage: 0, used: 9 }, 'Free'],
  ['its group is not in the plan', undefined, 'Free'],
])('says what a number costs: %s', (_, terms, price) => {
  const number = { id: 1, international_format: '+45 33', grouped_billing_id: 7 } as DialInNumber;
  dispatch({ type: 'DIAL_IN_NUMBERS_INDEX_SUCCESS', result: [number] });
  dispatch({
    type: 'SUBSCRIPTION_BILLING_GROUPS_INDEX_SUCCESS',
    result: terms ? [{ id: 7, grouped_billing_id: 7, subscription_id: null, currency: 'dkk', ...terms }] : [],
  });
  // The record is looked up after both actions, since the rate is put on a new copy of it.
  render(<DialInNumberRow dialIn={DialInNumbersStore.find(1)!} showPricing />, { wrapper: InEnglish });
  // Currency formatting may put a no-break space after DKK, so any white space is made a plain
  // space before comparing.
  expect(screen.getByText(/Included|min|Free/).textContent?.replace(/\s/g, ' ')).toBe(price);
});
