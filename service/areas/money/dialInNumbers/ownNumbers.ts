import type { Service } from '../../../ground/service';
import { currencyOf } from '../billing/BillingAccount';
import { nextMonth } from '../plans/nextMonth';
import { findProduct, type Product } from '../plans/products';
import { currentSubscriptions, keepSubscription, type Subscription } from '../plans/subscriptions';

/** What companies pay for their own numbers by, in each currency: "custom-dial-in-number-eur". */
const isForNumbers = ({ slug }: Product) => slug.startsWith('custom-dial-in-number');

/** What a company's own numbers cost together in a month. */
export const costOf = ({ data }: Pick<Service, 'data'>, organization_id: number) =>
  data.dialInNumbers
    .filter((number) => number.organization_id === organization_id && number.active !== false)
    .reduce((sum, { billing_amount = 0 }) => sum + billing_amount, 0);

/** Whether a subscription's price is that of the company's numbers, and no list price. */
export const isForOwnNumbers = (service: Pick<Service, 'data'>, held: Subscription): boolean =>
  isForNumbers(findProduct(service, held.product_id)) && costOf(service, held.organization_id) > 0;

/**
 * A company pays for its own numbers by one subscription, whose price is what they cost together. While that is the same
 * as `before`, the subscription stays as it is: it may have been given at its list price, for numbers that cost nothing.
 */
export function chargeOwnNumbers(service: Service, organization_id: number, before: number): void {
  const { data, newId } = service;
  const currency = currencyOf(data, organization_id);
  const product = data.products.find((one) => isForNumbers(one) && one.currency === currency);
  const price = costOf(service, organization_id);
  if (!product || price === before) return;
  const held = currentSubscriptions(service, organization_id).find(({ product_id }) =>
    isForNumbers(findProduct(service, product_id)),
  );
  if ((held?.price ?? 0) === price) return;
  const now = new Date().toISOString();
  if (held && price === 0)
    keepSubscription(service, { ...held, status: 'Cancelled', expired: false, ended_at: now });
  else if (held) keepSubscription(service, { ...held, price, is_per_user: false, billing_period: 'Monthly' });
  else
    keepSubscription(service, {
      id: newId(),
      organization_id,
      product_id: product.id,
      status: 'Active',
      expired: false,
      host_limit: 1,
      price,
      is_per_user: false,
      billing_period: 'Monthly',
      promo_code_id: null,
      next_billing_date: nextMonth(new Date(), 1),
      created_at: now,
      ended_at: null,
      billing_groups: null,
    });
}
