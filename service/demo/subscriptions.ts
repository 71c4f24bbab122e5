import { nextMonth } from '../areas/money/plans/nextMonth';
import { copyOf } from '../areas/money/plans/productMinutes';
import type { Subscription } from '../areas/money/plans/subscriptions';
import type { Data } from '../ground/area';

/** The companies of the demo that have something else than Business: [product, hosts]. */
const OTHERS: Readonly<Record<number, readonly [product: number, hosts: number]>> = {
  728: [3, 250],
  724: [1, 2],
  722: [1, 2],
  720: [3, 400],
  717: [1, 2],
};
/** The brand's own company pays nothing, and has everything. */
const BRAND = 3;
const HOSTS = [12, 25, 40, 8, 60];

/** What the demo's companies are subscribed to from the beginning: nothing for the brand itself. */
export function demoPlanOf(company: number): { product_id: number; hosts: number } | undefined {
  if (company === BRAND) return undefined;
  const [product_id, hosts] = OTHERS[company] ?? [2, HOSTS[company % HOSTS.length]!];
  return { product_id, hosts };
}

/** The id of the plan that a company of the demo has from the beginning. */
export const demoSubscriptionId = (company: number) => 7_000_000 + company;

export function seedSubscriptions({ organizations, products, billingGroups }: Data): Subscription[] {
  return organizations.flatMap(({ id, created_at }) => {
    const plan = demoPlanOf(id);
    const product = products.find((one) => one.id === plan?.product_id);
    if (!plan || !product) return [];
    return {
      id: demoSubscriptionId(id),
      organization_id: id,
      product_id: product.id,
      status: 'Active',
      expired: false,
      host_limit: plan.hosts,
      price: product.billing_amount,
      is_per_user: product.per_user_pricing,
      billing_period: 'Monthly',
      promo_code_id: null,
      next_billing_date: nextMonth(),
      created_at,
      ended_at: null,
      billing_groups: billingGroups.products
        .filter(({ product_id }) => product_id === product.id)
        .map(copyOf),
    } satisfies Subscription;
  });
}
