/*
 * Brings a company's subscription for its own numbers in line with what they cost now. It adds up
 * the prices, compares the sum with the subscription held, and then cancels, reprices or creates
 * one. Calling it again without a change does nothing.
 */
import type { Service } from '../../ground/service';
import { nextMonth } from '../plans/demoSubscriptions';
import { currentSubscriptions, keepSubscription } from '../plans/subscriptions';

const PRODUCT = 'custom-dial-in-number';

/** A company pays for its own numbers by one subscription, whose price is what they cost together. */
export function chargeOwnNumbers(service: Service, organization_id: number): void {
  const { data, newId } = service;
  const product = data.products.find(({ slug }) => slug === PRODUCT);
  if (!product) return;
  // Inactive numbers cost nothing, and one without an amount adds 0.
  const price = data.dialInNumbers
    .filter((number) => number.organization_id === organization_id && number.active !== false)
    .reduce((sum, { billing_amount = 0 }) => sum + billing_amount, 0);
  const held = currentSubscriptions(service, organization_id).find(
    ({ product_id }) => product_id === product.id,
  );
  // No subscription counts as a price of 0, so a company without paid numbers gets none. Past this
  // line, a price of 0 means that one is held.
  if ((held?.price ?? 0) === price) return;
  const now = new Date().toISOString();
  if (held && price === 0)
    keepSubscription(service, { ...held, status: 'Cancelled', expired: false, ended_at: now });
  else if (held) keepSubscription(service, { ...held, price, is_per_user: false });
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
