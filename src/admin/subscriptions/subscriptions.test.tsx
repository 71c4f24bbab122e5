// @vitest-environment jsdom
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { MemoryRouter } from 'react-router';
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { SubscriptionBillingGroupsStore } from '@/billing/billing-groups';
import { ProductsStore } from '@/billing/products';
import {
  type OrganizationSubscription,
  OrganizationSubscriptionsStore,
  SubscriptionsChannel,
} from '@/billing/subscriptions';
import { dispatch } from '@/core/dispatcher';
import { applyDefaultFeatureFlags } from '@/core/features';
import { RequestError, RequestHelper } from '@/core/requests';
import texts from '@/locales/en/console/catalogue.json';
import { InLanguage } from '@/ui/text/InEnglish';
import { ProductCard } from './ProductCard';
import { Subscription } from './Subscription';
import { SubscriptionForm } from './SubscriptionForm';

const company = 5;
/**
 * Amounts are in cents and fit together: 10 hosts at 3600 make 36,000.
 */
const subscription = (more: Partial<OrganizationSubscription> = {}): OrganizationSubscription => ({
  id: 1,
  organization_id: company,
  product_id: 2,
  product_name: 'Business',
  plan: true,
  status: 'Active',
  free: false,
  billing_amount: 36_000,
  per_user_amount: 3600,
  host_limit: 10,
  billing_period: 'Monthly',
  next_billing_date: '2027-02-01T00:00:00.000Z',
  ...more,
});
/**
 * `initial_amount` is above 0, without which the form shows no field for a promo code. The
 * description carries markup and a script, so that the card test can tell what of it reaches the
 * page.
 */
const product = (more: object = {}) => ({
  id: 2,
  name: 'Business',
  display_name: 'Business',
  slug: 'business',
  plan: true,
  billing_amount: 800,
  initial_amount: 800,
  has_usage_charge: false,
  per_user_pricing: false,
  billing_period: 'Monthly' as const,
  currency: 'usd',
  one_time_charge: false,
  post_subscribe_url: null,
  display_description: '<p>For <b>everybody</b></p><script>alert(1)</script>',
  ...more,
});
const receive = (subscriptions: readonly OrganizationSubscription[]) =>
  dispatch({ type: 'RECEIVE_ORGANIZATION_SUBSCRIPTIONS', organizationID: company, subscriptions });

beforeAll(applyDefaultFeatureFlags);
// A tenth off for a year, which the yearly price in the card test counts on.
beforeEach(() => {
  dispatch({
    type: 'RECEIVE_SITE',
    site: { id: 1, customer_billing: true, yearly_subscription_discount: 0.1 },
  });
});
// Unmounting comes first: a form in which a code was tried asks for the catalogue as it closes,
// and that request should still meet the mock. Nothing here empties the stores, so tests dispatch
// what they rely on.
afterEach(() => {
  cleanup();
  vi.restoreAllMocks();
  vi.useRealTimers();
});

test('a company has what is paid, due or suspended, and of what was cancelled only what still runs', () => {
  // Three of the five are cancelled. The expectations below count the one with `expired: true`,
  // product 4, and leave out those with `false` or no value.
  receive([
    subscription({ storage_included: 0 }),
    subscription({ id: 2, product_id: 3, status: 'Grace Period', storage_included: 50 }),
    subscription({ id: 3, product_id: 4, status: 'Cancelled', expired: true, storage_included: null }),
    subscription({ id: 4, product_id: 5, status: 'Cancelled', expired: false }),
    subscription({ id: 5, product_id: 6, status: 'Cancelled' }),
  ]);
  // Product 4 is the add-on. The order 3, 2, 5, 4 differs from the expected one, so a list that
  // merely followed the catalogue would fail.
  const products = [3, 2, 5, 4].map((id) => product({ id, plan: id !== 4, billing_amount: id * 100 }));
  dispatch({ type: 'RECEIVE_PRODUCTS', products });
  // The company's id is given as text here and as a number below; both have to find the same
  // subscriptions.
  expect(OrganizationSubscriptionsStore.getSubscribedPlanIDs('5')).toEqual([2, 3, 4]);
  expect(ProductsStore.getSubscribedPlans(company).map(({ id }) => id)).toEqual([2, 3]);
  expect(ProductsStore.getSubscribedAddOns(company).map(({ id }) => id)).toEqual([4]);
  // 50 included for each of 10 hosts make 500. An included amount of 0 is listed as a limit of 0,
  // while `null` gives no entry at all.
  expect(OrganizationSubscriptionsStore.getStorageLimits(company)).toEqual([
    { id: 1, product_name: 'Business', storage_limit: 0 },
    { id: 2, product_name: 'Business', storage_limit: 500 },
  ]);
  // Id 9 wasn't in the list before, so an update from the channel also has to add a subscription.
  // It is looked up by text, as the edit page does with the id from the address.
  SubscriptionsChannel.emit('UPDATE', {
    organization_id: company,
    data: subscription({ id: 9, product_id: 5, host_limit: 3 }),
  });
  expect(OrganizationSubscriptionsStore.find('9')?.host_limit).toBe(3);
});

test('nothing is sent that can’t be right', async () => {
  // Three users are assigned to subscription 1, so its limit can't go below 3.
  dispatch({
    type: 'RECEIVE_USER_COUNTS',
    organizationID: company,
    data: { users: [], all_subscriptions: [1, 1, 1] },
  });
  // Both would succeed if called, so a refusal can't be mistaken for a failed request.
  const post = vi.spyOn(RequestHelper, 'postJSON').mockResolvedValue({});
  const put = vi.spyOn(RequestHelper, 'putJSON').mockResolvedValue({});
  const wish = { organization_id: company, product_id: 2 };
  const hosts = 'add_subscription.invalid_subscription_host_limit';
  // A new subscription needs at least 1 host. NaN fails every comparison, which is why the check
  // asks for "not high enough" instead of "too low".
  for (const host_limit of [0, -1, Number.NaN])
    expect(await Subscription.create({ ...wish, host_limit })).toEqual({ error: hosts });
  // 2 would do for a new subscription, but here it is less than the 3 assigned users.
  expect(await Subscription.update({ id: 1, ...wish, host_limit: 2 })).toEqual({ error: hosts });
  // The host limit of 1 is valid, which leaves the negative `free_usage` as the reason for the
  // refusal.
  const billing_groups = { 1: { free_usage: -1, rate: 0 } };
  expect(await Subscription.create({ ...wish, host_limit: 1, billing_groups })).toEqual({
    error: 'add_subscription.invalid_billing_groups',
  });
  expect([post, put].map(({ mock }) => mock.calls.length)).toEqual([0, 0]);
});

test('a new subscription is done when the service says so, or has been silent for long', async () => {
  // The waiting takes seconds, which the test moves forward by hand.
  vi.useFakeTimers();
  const wish = { organization_id: company, product_id: 2, host_limit: 1 };
  // Reloading after the signup finds one subscription, and the other lists are empty.
  vi.spyOn(RequestHelper, 'getJSON').mockImplementation(async (path) => {
    if (path.startsWith('/organization_accounts')) return { data: { users: [] } } as never;
    return (path === '/organization_subscriptions' ? [subscription({ id: 11 })] : []) as never;
  });
  const post = vi.spyOn(RequestHelper, 'postJSON').mockResolvedValue({ id: 11 });
  let outcome: unknown;
  // `create` isn't awaited, since it stays open until news comes; `outcome` shows whether it has
  // ended. The five seconds let the request be answered and the waiting begin.
  const start = async () => {
    outcome = undefined;
    void Subscription.create(wish).then((answer) => {
      outcome = answer;
    });
    await vi.advanceTimersByTimeAsync(5000);
  };
  await start();
  // News about another company must not end the wait for this one. The answer to the request alone
  // hasn't ended it either.
  SubscriptionsChannel.emit('SUBSCRIPTION_SIGNUP_DONE', { organization_id: 6 });
  await vi.advanceTimersByTimeAsync(1);
  expect(outcome).toBeUndefined();
  SubscriptionsChannel.emit('SUBSCRIPTION_SIGNUP_DONE', { organization_id: company });
  await vi.advanceTimersByTimeAsync(1);
  expect(outcome).toEqual({ data: { id: 11 } });
  expect(OrganizationSubscriptionsStore.allForOrganization(company)).toHaveLength(1);

  await start();
  // The request itself succeeded; the failure comes later through the channel, and its message key
  // is handed on unchanged.
  SubscriptionsChannel.emit('SUBSCRIPTION_SIGNUP_ERROR', {
    organization_id: company,
    error: 'make_payment.credit_card_declined',
  });
  await vi.advanceTimersByTimeAsync(1);
  expect(outcome).toEqual({ error: 'make_payment.credit_card_declined' });

  await start();
  // 5000 and 6000 ms make 11 seconds without news, after which the signup counts as done.
  await vi.advanceTimersByTimeAsync(6000);
  expect(outcome).toEqual({ data: { id: 11 } });

  // A refused request ends the matter at once, with no news needed, and comes back as an error
  // instead of being thrown.
  post.mockRejectedValue(new RequestError('Taken', 422));
  await start();
  expect(outcome).toMatchObject({ error: { message: 'Taken' } });
});

test('a card tells what a product costs whom', () => {
  // Rates are text in cents, '1.5' being $0.015. The second group differs in its rate of zero,
  // which the card shows as unlimited minutes despite the 100 in `free_usage`.
  dispatch({
    type: 'SUBSCRIPTION_BILLING_GROUPS_INDEX_SUCCESS',
    result: [
      {
        id: 1,
        subscription_id: 1,
        grouped_billing_id: 1,
        description: 'Mobile',
        rate: '1.5',
        free_usage: 100,
      },
      {
        id: 2,
        subscription_id: 1,
        grouped_billing_id: 2,
        description: 'Island',
        rate: '0.0',
        free_usage: 100,
      },
    ],
  });
  const groups = SubscriptionBillingGroupsStore.where({ subscription_id: 1 });
  // The product goes through the store, as on the real pages. Each card is removed before the
  // next, so the text belongs to one card.
  const shown = (own: object, props: Partial<Parameters<typeof ProductCard>[0]>) => {
    dispatch({ type: 'RECEIVE_PRODUCTS', products: [product(own)] });
    const { container } = render(
      <InLanguage messages={texts}>
        <MemoryRouter>
          <ProductCard product={ProductsStore.all()[0]!} {...props} />
        </MemoryRouter>
      </InLanguage>,
    );
    const text = container.textContent;
    cleanup();
    return text;
  };
  // Without `customerBilling` no price appears, and of the description only its text is left,
  // without the script.
  expect(shown({}, {})).toBe('BusinessFor everybody');
  const promo_code = { code: 'A', percentage_discount: 25 };
  // A quarter off 800 leaves 600, shown before the full price.
  expect(shown({ promo_code }, { customerBilling: true })).toContain('$6.00 / month$8.00 / month');
  const year = { customerBilling: true, billingPeriod: 'yearly', initialAmount: 200 };
  // `initialAmount` is already that of a year: 200 less a tenth is 180.
  expect(shown({}, year)).toContain('$1.80 / year');
  expect(shown({ billing_amount: 0 }, { customerBilling: true })).toContain('FREE');
  const change = { subscription: subscription(), perUserPricing: true, amount: 50, hostLimit: 10 };
  // 50 per host times 10 hosts is 500, so $5.00.
  expect(shown({}, { isResellerAdmin: true, ...change })).toContain('Total charges: $5.00 / month');
  // What is wrong with it is said to everybody, also where nobody sees prices.
  const day = 24 * 3600 * 1000;
  // Half a day is rounded up to 1, so a subscription that still runs never shows 0 days. A date in
  // the past gives no positive number and counts as expired.
  for (const [state, text] of [
    [{ status: 'Grace Period' }, 'Payment failed - Your subscription will be suspended soon'],
    [{ status: 'Suspended' }, 'Suspended - Please update your payment method'],
    [
      { status: 'Cancelled', next_billing_date: new Date(Date.now() + 0.5 * day).toISOString() },
      'Expires in 1 day',
    ],
    [{ status: 'Cancelled', next_billing_date: new Date(Date.now() - day).toISOString() }, 'Expired'],
  ] as const)
    expect(shown({}, { subscription: subscription(state) })).toContain(text);
  const own = { subscription: subscription(), billingGroups: groups, isResellerAdmin: true };
  const text = shown({}, own);
  expect(text).toContain('$36.00 / host / month');
  expect(text).toContain('Mobile: 100 minutes included, $0.015 / minute / callerIsland: Unlimited minutes');
});

/** The form for a new subscription, with this plan chosen. */
function openBusiness() {
  const { unmount } = render(
    <InLanguage messages={texts}>
      <MemoryRouter>
        <SubscriptionForm orgID={company} />
      </MemoryRouter>
    </InLanguage>,
  );
  // The field for the code is rendered once a product is chosen, so the click has to come before
  // the lookup.
  fireEvent.click(screen.getByRole('radio', { name: 'Business' }));
  return { unmount, field: screen.getByLabelText<HTMLInputElement>(/^Promo code/) };
}

test('a code that takes off everything stays in sight, and can be taken back', () => {
  // With nothing subscribed, product 2 isn't among the taken ones and is offered.
  receive([]);
  const promo_code = { code: 'PARTNER', percentage_discount: 100 };
  // The form fills in the code that it finds in the catalogue. The whole 800 is taken off and
  // there is no usage charge, hence FREE, while `initial_amount` stays 800 and keeps the field in
  // place.
  dispatch({ type: 'RECEIVE_PRODUCTS', products: [product({ promo_code })] });
  vi.spyOn(RequestHelper, 'getJSON').mockResolvedValue([]);
  const { field } = openBusiness();
  expect(screen.getByRole('heading', { level: 1 }).textContent).toContain('FREE');
  expect(field.value).toBe('PARTNER');
});

test('a code that was only tried is no offer for the next one, however long the service takes', async () => {
  receive([]);
  dispatch({ type: 'RECEIVE_PRODUCTS', products: [product()] });
  const promo_code = { code: 'PARTNER', percentage_discount: 25 };
  const ask = vi.spyOn(RequestHelper, 'getJSON').mockResolvedValue([product({ promo_code })]);
  const { unmount, field } = openBusiness();
  fireEvent.change(field, { target: { value: 'partner' } });
  // The code is looked up on leaving the field, not while typing.
  fireEvent.blur(field);
  // Waits until the tried code has reached the shared catalogue; before that, the last expectation
  // would prove nothing.
  await vi.waitFor(() => expect(ProductsStore.all()).toMatchObject([{ promo_code }]));
  // From here on the service never answers, so an empty field can only come from the catalogue
  // that the closing form puts back itself.
  ask.mockReturnValue(new Promise(() => {}));
  unmount();
  expect(openBusiness().field.value).toBe('');
});
