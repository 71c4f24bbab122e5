// @vitest-environment jsdom
import { act, render, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { InEnglish } from '@/ui/text/InEnglish';
import type { DialInNumber } from './DialInNumber';
import { DialInNumberRow } from './DialInNumberRow';
import { usePlanMinutes } from './usePlanMinutes';

const number = (grouped_billing_id: number) =>
  ({ id: grouped_billing_id, international_format: '+1 202', rate: 5, grouped_billing_id }) as DialInNumber;

function Prices() {
  const minutes = usePlanMinutes();
  return [7, 8].map((group) => (
    <DialInNumberRow key={group} dialIn={number(group)} showPricing {...minutes} />
  ));
}

it('shows numbers as included while the plan has minutes left for them, and others with their price', async () => {
  const group = { billing_group: 7, free_usage: 100, rate: 5 };
  const addOn = { id: 2, name: 'Webinars', plan: false, billing_amount: 600, billing_group: [] };
  let minutes = 40;
  const asked = vi
    .spyOn(RequestHelper, 'getJSON')
    .mockImplementation(async (path) =>
      (path as string).startsWith('/purchased')
        ? [addOn, { id: 1, name: 'Plan', plan: true, billing_amount: 900, billing_group: [group] }]
        : [{ date: '2027-01-01', conference_subject: '', minute_usages: [{ billing_group: 7, minutes }] }],
    );
  const { unmount } = render(<Prices />, { wrapper: InEnglish });
  expect(await screen.findAllByText(/included/i)).toHaveLength(1);
  expect(screen.getAllByText(/5¢/)).toHaveLength(1);
  unmount();

  minutes = 100;
  render(<Prices />, { wrapper: InEnglish });
  await vi.waitFor(() => expect(asked).toHaveBeenCalledTimes(4));
  await act(() => new Promise((resolve) => setTimeout(resolve)));
  expect(screen.getAllByText(/5¢/)).toHaveLength(2);
  dispatch({ type: 'ACCOUNT_SIGN_OUT' });
});
