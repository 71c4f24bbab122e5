import type { Data } from '../../ground/area';
import { isOfDemo } from '../billing/BillingAccount';
import { demoPlan } from '../billing/demoPlans';
import type { Subscription } from './subscriptions';

/** Of the plan that a company of the demo has from the beginning. */
export const demoSubscriptionId = (company: number) => 7_000_000 + company;

/** The first of next month, on which the next payment is due. */
export function nextMonth(from = new Date(), months = 1): string {
  return new Date(Date.UTC(from.getUTCFullYear(), from.getUTCMonth() + months, 1)).toISOString();
}

export function seedSubscriptions({ organizations, products }: Data): Subscription[] {
  return organizations.flatMap(({ id, subdomain, created_at }) => {
    const { product_name, hosts } = demoPlan({ id, subdomain });
    const product = products.find(({ name }) => name === product_name);
    if (!product || !isOfDemo({ id })) return [];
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
      next_billing_date: nextMonth(),
      created_at,
      ended_at: null,
      billing_groups: null,
    } satisfies Subscription;
  });
}
