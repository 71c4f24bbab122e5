// @vitest-environment jsdom
import { render } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { type BillingTransaction, BillingTransactionsStore, fetchBillingTransactions } from './transactions';
import {
  type PurchasedProduct,
  PurchasedProducts,
  PurchasedProductsStore,
  UsagePlanMinutesCell,
  UsagePlanTotalCell,
} from './usage';

// Each step goes through one real fetch and one store event, so the final list of events doubles
// as a check that nothing was emitted twice or left out.
it('reads payments anew each time, keeps them through a failure, and forgets them at the sign-out', async () => {
  const payment = (id: number) => ({ id }) as BillingTransaction;
  const request = vi.spyOn(RequestHelper, 'getJSON');
  const heard: string[] = [];
  BillingTransactionsStore.listen('CHANGE', () => void heard.push('change'));
  BillingTransactionsStore.listen('ERROR', () => void heard.push('error'));
  // The fetch isn't awaited. The helper waits until exactly one more event has been heard, a
  // change or an error, and only then reads the ids, so a failed fetch can be checked in the same
  // way as a good one.
  const read = async () => {
    const before = heard.length;
    fetchBillingTransactions();
    await vi.waitFor(() => expect(heard.length).toBe(before + 1));
    return BillingTransactionsStore.all().map(({ id }) => id);
  };
  request.mockResolvedValueOnce([payment(1), payment(2)]);
  expect(await read()).toEqual([1, 2]);
  request.mockRejectedValueOnce(new Error());
  expect(await read()).toEqual([1, 2]);
  request.mockResolvedValueOnce([payment(3)]);
  expect(await read()).toEqual([3]);
  // Signing out emits a change of its own, without a request: it is the fourth entry of `heard`.
  // The fifth comes from the empty answer after it, which counts as a change although the list was
  // empty already.
  dispatch({ type: 'ACCOUNT_SIGN_OUT' });
  expect(BillingTransactionsStore.all()).toEqual([]);
  request.mockResolvedValueOnce([]);
  expect(await read()).toEqual([]);
  expect(heard).toEqual(['change', 'error', 'change', 'change', 'change']);
});

it('counts the premium minutes that a plan includes', () => {
  // Both groups have a price, but only group 7 has included minutes. Of the 30, 12 and 4 minutes
  // below, the 12 of group 7 are therefore the ones that count; the 30 name no group and the 4
  // belong to a group that includes none.
  const group = (billing_group: number, free_usage: number) => ({ billing_group, free_usage, rate: 5 });
  const plan = { name: 'Business', billing_group: [group(7, 100), group(9, 0)] };
  const usageSummary = {
    date: '2027-01-01',
    conference_subject: 'Weekly',
    minute_usages: [{ minutes: 30 }, { billing_group: 7, minutes: 12 }, { billing_group: 9, minutes: 4 }],
  };
  // The store holds the same summary twice, so the total without `usageSummaries` is 2 × 12 = 24,
  // while the cell that is handed one summary shows 12.
  dispatch({ type: 'RECEIVE_USAGE_SUMMARIES', usageSummaries: [usageSummary, usageSummary] });
  const { container } = render(
    <table>
      <tbody>
        <tr>
          <UsagePlanMinutesCell plan={plan} usageSummary={usageSummary} />
          <UsagePlanTotalCell plan={plan} />
          <UsagePlanTotalCell plan={plan} usageSummaries={[usageSummary]} />
        </tr>
      </tbody>
    </table>,
  );
  expect([...container.querySelectorAll('td, th')].map(({ textContent }) => textContent)).toEqual([
    '12',
    '24',
    '12',
  ]);
});

it('forgets a cancelled plan when the answer no longer has it, and counts only what is paid for', async () => {
  // The subscription id is 70 plus the product id, which is how 71 below means product 1.
  const product = (id: number, billing_amount: number): PurchasedProduct => ({
    id,
    name: `Plan ${id}`,
    plan: true,
    billing_amount,
    billing_group: [
      { billing_group: 1, free_usage: 500, rate: 1.5 },
      { billing_group: 3, free_usage: 0, rate: 6.5 },
    ],
    subscription_id: 70 + id,
    start_billing_date: '2027-01-01T00:00:00Z',
    end_billing_date: '2027-02-01T00:00:00Z',
  });
  const answer = vi.spyOn(RequestHelper, 'getJSON');
  answer.mockResolvedValueOnce([product(1, 0), product(2, 3600)]);
  await PurchasedProducts.getAll();
  // Product 1 costs 0 and is left out beside the paid product 2.
  expect(PurchasedProductsStore.getAll().map(({ id }) => id)).toEqual([2]);
  // The rate comes from the group with 500 included minutes, 1.5, and not from the one at 6.5 that
  // includes none.
  expect(PurchasedProductsStore.getOverageRateofFreeUsageMinites(product(1, 0))).toBe(1.5);
  answer.mockResolvedValueOnce([product(1, 0)]);
  await PurchasedProducts.getAll();
  expect(PurchasedProductsStore.getTotalBillingAmount()).toBe(0);
  // With only the free plan left the total is 0, yet its start date can still be read.
  expect(PurchasedProductsStore.getStartBillingDate()).toEqual(new Date('2027-01-01T00:00:00Z'));
  dispatch({ type: 'DELETE_SUBSCRIPTION', subscriptionId: 71 });
  expect(PurchasedProductsStore.getValidPlan()).toBeUndefined();
});
