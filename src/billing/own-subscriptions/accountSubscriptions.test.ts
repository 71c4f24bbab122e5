/*
 * Runs the real action and store against a stubbed `getJSON`, one prepared answer for each call.
 * The store is shared and keeps its state between the steps, so their order matters: failure
 * first, then three subscriptions, then one.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { RequestError, RequestHelper } from '@/core/requests';
import { AccountSubscriptionActions, AccountSubscriptionsStore } from './AccountSubscriptions';

afterEach(() => vi.restoreAllMocks());

test('a plan that has ended is gone with the next answer, and a failed one changes nothing', async () => {
  const one = (id: number, plan: boolean) => ({ id, plan, product_slug: `product-${id}` });
  const get = vi.spyOn(RequestHelper, 'getJSON');
  get.mockRejectedValueOnce(new RequestError('Away', 503));
  // A failed request resolves with an `error` instead of rejecting, so callers needn't catch.
  expect(await AccountSubscriptionActions.getAll()).toHaveProperty('error');
  expect(AccountSubscriptionsStore.loaded()).toBe(false);
  get.mockResolvedValueOnce([one(1, false), one(2, true), one(3, true)]);
  await AccountSubscriptionActions.getAll();
  // Products 2 and 3 are both plans; the first in the list wins.
  expect(AccountSubscriptionsStore.getValidPlan()?.product_slug).toBe('product-2');
  get.mockResolvedValueOnce([one(1, false)]);
  await AccountSubscriptionActions.getAll();
  expect([AccountSubscriptionsStore.getValidPlan(), AccountSubscriptionsStore.getAll().length]).toEqual([
    undefined,
    1,
  ]);
});
