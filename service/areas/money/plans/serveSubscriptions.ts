import { z } from 'zod';
import { priceOf } from '../../../../src/billing/products/prices';
import { isCurrent } from '../../../../src/billing/subscriptions/OrganizationSubscription';
import { touch } from '../../../ground/Memory';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { resellerAdministrator, signedIn } from '../../people/accounts/rights';
import { administeredCompany } from '../../people/console/administration';
import { holdersOf } from '../../people/hosts/hostSubscriptions';
import { isForOwnNumbers } from '../dialInNumbers/ownNumbers';
import { findPromoCode } from '../promoCodes';
import { nextMonth } from './nextMonth';
import { FreeMinutes, type Minutes, minutesOf, Rate } from './productMinutes';
import { findProduct } from './products';
import {
  currentSubscriptions,
  endSubscription,
  groupsOf,
  keepSubscription,
  type Subscription,
  subscriptionDocument,
  tellCompany,
} from './subscriptions';

const HostLimit = z.coerce.number().int().min(1, 'There must be room for at least one host.').max(1_000_000);
const Terms = z.record(
  z.string(),
  z.object({
    free_usage: FreeMinutes,
    rate: Rate,
  }),
);
const Changes = z.object({
  product_id: z.coerce.number().int(),
  host_limit: HostLimit,
  billing_period: z.enum(['Monthly', 'Yearly']),
  /** The code as it was typed; empty for none. */
  promo_code: z.string().trim().max(64),
  billing_groups: Terms,
});
const NewSubscription = Changes.partial().required({ product_id: true, host_limit: true });

type ById = { Params: { id: string } };

export function serveSubscriptions(service: Service): void {
  const { http, data, tables, newId, transaction } = service;

  http.get('/organization_subscriptions', (request) => {
    const { id } = administeredCompany(service, request);
    return tables.subscriptions
      .find({ organization_id: id })
      .map((held) => subscriptionDocument(service, held));
  });

  /** A company's own terms, over those of the product. What the product doesn't have can't be given. */
  const minutes = (
    productId: number,
    own: z.infer<typeof Terms> = {},
    held = minutesOf(service, productId),
  ) => held.map((group): Minutes => ({ ...group, ...own[group.grouped_billing_id] }));

  function promoNamed(code: string | undefined) {
    if (!code) return undefined;
    const found = findPromoCode(data, code);
    if (!found) throw new Refusal(422, { promo_code: ['There is no such promo code.'] });
    return found;
  }

  function subscribable(organization_id: number, productId: number, except?: number) {
    const product = findProduct(service, productId);
    if (product.one_time_charge)
      throw new Refusal(422, { product_id: ['This is charged once. Create a transaction for it.'] });
    const isTaken = currentSubscriptions(service, organization_id).some(
      (held) => held.product_id === product.id && held.id !== except,
    );
    if (isTaken) throw new Refusal(422, { product_id: [`The company has ${product.display_name} already.`] });
    return product;
  }

  /** What it costs by today's prices. */
  const priced = (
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

  /** A new plan is for the hosts who have none, as many as it has room for. */
  function giveToHosts(organization_id: number, id: number, host_limit: number) {
    const plans = new Set(
      currentSubscriptions(service, organization_id)
        .filter(({ product_id }) => findProduct(service, product_id).plan)
        .map((one) => one.id),
    );
    const without = data.accounts.filter(
      (account) =>
        account.organization_id === organization_id &&
        !account.deleted_at &&
        !account.subscription_ids?.some((one) => plans.has(one)),
    );
    for (const account of without.slice(0, host_limit))
      touch(account).subscription_ids = [...(account.subscription_ids ?? []), id];
  }

  http.post('/organization_subscriptions', (request, reply) => {
    resellerAdministrator(data, request.session);
    const { id: organization_id } = administeredCompany(service, request);
    const {
      product_id,
      host_limit,
      billing_period = 'Monthly',
      ...wish
    } = NewSubscription.parse(request.body);
    const product = subscribable(organization_id, product_id);
    const promo = promoNamed(wish.promo_code);
    const id = newId();
    transaction(() =>
      keepSubscription(service, {
        id,
        organization_id,
        product_id: product.id,
        status: 'Active',
        expired: false,
        host_limit,
        ...priced(product, billing_period, promo),
        next_billing_date: nextMonth(),
        created_at: new Date().toISOString(),
        ended_at: null,
        billing_groups: minutes(product.id, wish.billing_groups),
      }),
    );
    if (product.plan) giveToHosts(organization_id, id, host_limit);
    tellCompany(service, organization_id, { event: 'SUBSCRIPTION_SIGNUP_DONE' });
    return reply.code(202).send({ id });
  });

  function held({ id }: ById['Params']): Subscription {
    const found = /^\d+$/.test(id) ? tables.subscriptions.get(Number(id)) : undefined;
    if (!found || !isCurrent(found)) throw new Refusal(404, 'There is no such subscription.');
    return found;
  }

  http.put<ById>('/organization_subscriptions/:id', ({ params, body, session }) => {
    resellerAdministrator(data, session);
    const before = held(params);
    const wish = Changes.partial().parse(body);
    if (wish.host_limit !== undefined && wish.host_limit < holdersOf(service, before.id))
      throw new Refusal(422, { host_limit: ['More hosts than that have it.'] });
    const isOther = wish.product_id !== undefined && wish.product_id !== before.product_id;
    const product = isOther
      ? subscribable(before.organization_id, wish.product_id!, before.id)
      : findProduct(service, before.product_id);
    if (isOther && product.plan !== findProduct(service, before.product_id).plan)
      throw new Refusal(422, { product_id: ['A plan can only become another plan.'] });
    const period = wish.billing_period ?? before.billing_period;
    const promo =
      wish.promo_code === undefined
        ? data.promoCodes.find(({ id }) => id === before.promo_code_id)
        : promoNamed(wish.promo_code);
    // A code that is withdrawn later still holds for whoever has come with it.
    const hasNewCode = wish.promo_code !== undefined && (promo?.id ?? null) !== before.promo_code_id;
    const hasNewPrice = isOther || period !== before.billing_period || hasNewCode;
    if (hasNewPrice && isForOwnNumbers(service, before))
      throw new Refusal(422, "This is what the company's own numbers cost in a month. Change it there.");
    const groups = isOther ? minutesOf(service, product.id) : [...groupsOf(service, before)];
    const now = keepSubscription(service, {
      ...before,
      product_id: product.id,
      host_limit: wish.host_limit ?? before.host_limit,
      ...(hasNewPrice && priced(product, period, promo)),
      ...(period !== before.billing_period && { next_billing_date: nextMonth() }),
      billing_groups: minutes(product.id, wish.billing_groups, groups),
    });
    return subscriptionDocument(service, now);
  });

  http.delete<ById>('/organization_subscriptions/:id', ({ params, session }) => {
    resellerAdministrator(data, session);
    return subscriptionDocument(service, endSubscription(service, held(params)));
  });

  /** The subscriptions of one host; where none was chosen, those of the company. */
  function ownSubscriptions(session: Parameters<typeof signedIn>[1]) {
    const account = signedIn(data, session);
    const all = currentSubscriptions(service, account.organization_id);
    const own = all.filter(({ id }) => account.subscription_ids?.includes(id));
    return own.length ? own : all;
  }

  http.get('/subscriptions', ({ session }) =>
    ownSubscriptions(session).map((one) => {
      const { id, product_id, plan, free, status } = subscriptionDocument(service, one);
      return { id, product_id, product_slug: findProduct(service, product_id).slug, plan, free, status };
    }),
  );

  http.get('/purchased_products', ({ session }) =>
    ownSubscriptions(session).map((one) => {
      const { id, product_id, product_name, plan, billing_amount } = subscriptionDocument(service, one);
      return {
        id: product_id,
        name: product_name,
        plan,
        billing_amount,
        billing_group: groupsOf(service, one).map(({ grouped_billing_id, free_usage, rate }) => ({
          billing_group: grouped_billing_id,
          free_usage,
          rate,
        })),
        subscription_id: id,
        // Minutes are included and billed by the month, also where the plan itself is paid for a year.
        start_billing_date: nextMonth(new Date(), 0),
        end_billing_date: nextMonth(),
      };
    }),
  );

  http.get<{ Querystring: { organization_id?: string } }>('/subscription_billing_groups', (request) => {
    const subscriptions = request.query.organization_id
      ? currentSubscriptions(service, administeredCompany(service, request).id)
      : ownSubscriptions(request.session);
    return subscriptions.flatMap((one) =>
      groupsOf(service, one).map((group) => ({
        id: one.id * 1000 + group.grouped_billing_id,
        subscription_id: one.id,
        ...group,
      })),
    );
  });
}
