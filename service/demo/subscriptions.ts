/*
 * Gives each company whose plan is found among the products an active monthly subscription. Hosts
 * come from `demoPlan`, the price from the product.
 */
import { nextMonth } from '../areas/money/plans/nextMonth';
import { copyOf } from '../areas/money/plans/productMinutes';
import type { Subscription } from '../areas/money/plans/subscriptions';
import type { Data } from '../ground/area';
import { demoPlan } from './plans';

/** The id of the plan that a company of the demo has from the beginning. */
export const demoSubscriptionId = (company: number) => 7_000_000 + company;

/**
 * The brand's own company has no `product_id`, finds no product and so gets no subscription. The
 * id is worked out from the company's, so `demoSubscriptionId` can name it without a search:
 * company 728 has 7_000_728.
 */
export function seedSubscriptions({ organizations, products, billingGroups }: Data): Subscription[] {
  return organizations.flatMap((company) => {
    const { id, created_at } = company;
    const { product_id, hosts } = demoPlan(company);
    const product = products.find((one) => one.id === product_id);
    if (!product) return [];
    return {
      id: demoSubscriptionId(id),
      organization_id: id,
      product_id: product.id,
      status: 'Active',
      expired: false,
      host_limit: hosts,
      price: product.billing_amount,
      is_per_user: product.per_user_pricing,
      billing_period: 'Monthly',
      promo_code_id: null,
      // paid on the first, as their newest invoice says
      next_billing_date: nextMonth(new Date(), 0),
      created_at,
      ended_at: null,
      billing_groups: billingGroups.products
        .filter(({ product_id }) => product_id === product.id)
        .map(copyOf),
    } satisfies Subscription;
  });
}
