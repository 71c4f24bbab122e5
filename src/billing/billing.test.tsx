// @vitest-environment jsdom
import { render } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { type BillingTransaction, BillingTransactionsStore, fetchBillingTransactions } from './transactions';
import { UsagePlanMinutesCell, UsagePlanTotalCell } from './usage';

it('reads payments anew each time, keeps them through a failure, and forgets them at the sign-out', async () => {
  const payment = (id: number) => ({ id }) as BillingTransaction;
  const request = vi.spyOn(RequestHelper, 'getJSON');
  const heard: string[] = [];
  BillingTransactionsStore.listen('CHANGE', () => void heard.push('change'));
  BillingTransactionsStore.listen('ERROR', () => void heard.push('error'));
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
  dispatch({ type: 'ACCOUNT_SIGN_OUT' });
  expect(BillingTransactionsStore.all()).toEqual([]);
  request.mockResolvedValueOnce([]);
  expect(await read()).toEqual([]);
  expect(heard).toEqual(['change', 'error', 'change', 'change', 'change']);
});

it('counts the premium minutes that a plan includes', () => {
  const group = (billing_group: number, free_usage: number) => ({ billing_group, free_usage, rate: 5 });
  const plan = { name: 'Business', billing_group: [group(7, 100), group(9, 0)] };
  const usageSummary = {
    date: '2027-01-01',
    conference_subject: 'Weekly',
    minute_usages: [{ minutes: 30 }, { billing_group: 7, minutes: 12 }, { billing_group: 9, minutes: 4 }],
  };
  dispatch({ type: 'RECEIVE_USAGE_SUMMARIES', usageSummaries: [usageSummary, usageSummary] });
  const { container } = render(
    <table>
      <tbody>
        <tr>
          <UsagePlanMinutesCell plan={plan} usageSummary={usageSummary} />
          <UsagePlanTotalCell plan={plan} />
        </tr>
      </tbody>
    </table>,
  );
  expect([...container.querySelectorAll('td, th')].map(({ textContent }) => textContent)).toEqual([
    '12',
    '24',
  ]);
});
