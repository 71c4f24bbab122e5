import { z } from 'zod';
import { priceOf } from '../../../../src/billing/products/prices';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { currencyOf } from '../billing/BillingAccount';
import { findPromoCode } from '../promoCodes';
import { FreeMinutes, type Minutes, minutesOf, Rate } from './productMinutes';
import { findProduct, type Product } from './products';
import { currentSubscriptions, type Subscription } from './subscriptions';

export const Terms = z.record(
  z.string(),
  z.object({
    free_usage: FreeMinutes,
    rate: Rate,
  }),
);

/** The minutes of a product by a company's own terms. What the product doesn't have can't be given. */
export const ownMinutes = (
  service: Service,
  productId: number,
  own: z.infer<typeof Terms> = {},
  held = minutesOf(service, productId),
) => held.map((group): Minutes => ({ ...group, ...own[group.grouped_billing_id] }));

export function promoNamed({ data }: Service, code: string | undefined) {
  if (!code) return undefined;
  const found = findPromoCode(data, code);
  if (!found) throw new Refusal(422, { promo_code: ['There is no such promo code.'] });
  return found;
}

/** A product has one price, in its own currency: the same number in another one would be another price. */
export function keepToCurrency({ data }: Service, organization_id: number, product: Product): void {
  const currency = currencyOf(data, organization_id);
  if (product.currency !== currency)
    throw new Refusal(422, {
      product_id: [
        `${product.display_name} has no price in ${currency.toUpperCase()} here. Choose another product.`,
      ],
    });
}

/** The product, if a company can subscribe to it beside what it has. `except` is the subscription that it replaces. */
export function subscribable(service: Service, organization_id: number, productId: number, except?: number) {
  const product = findProduct(service, productId);
  if (product.one_time_charge)
    throw new Refusal(422, { product_id: ['This is charged once. Create a transaction for it.'] });
  keepToCurrency(service, organization_id, product);
  const isTaken = currentSubscriptions(service, organization_id).some(
    (held) => held.product_id === product.id && held.id !== except,
  );
  if (isTaken) throw new Refusal(422, { product_id: [`The company has ${product.display_name} already.`] });
  return product;
}

/** The price of a subscription, as products cost today. */
export const priced = (
  { data }: Service,
  product: ReturnType<typeof findProduct>,
  billing_period: Subscription['billing_period'],
  promo: ReturnType<typeof promoNamed>,
) => ({
  billing_period,
  price: priceOf(product, {
    isYearly: billing_period === 'Yearly',
    yearlyDiscount: data.site.yearly_subscription_discount,
    percentage: promo?.percentage_discount ?? 0,
  }),
  is_per_user: product.per_user_pricing,
  promo_code_id: promo?.id ?? null,
  promo_percentage: promo?.percentage_discount ?? null,
});
