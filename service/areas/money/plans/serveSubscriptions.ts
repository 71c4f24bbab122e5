/*
 * Lists a company's subscriptions and lets the reseller's administrators add, change and end them.
 * A new or changed one is first checked against the product, the promo code and the company's
 * currency, and only then goes to keepSubscription, which stores it, credits months paid ahead and
 * tells listeners and open pages. The price is kept on the subscription, so a change works out a
 * new one only where the product, the period or the code differs.
 */
import { z } from 'zod';
import { isCurrent } from '../../../../src/billing/subscriptions/OrganizationSubscription';
import { touch } from '../../../ground/Memory';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { resellerAdministrator } from '../../people/accounts/rights';
import { administeredCompany } from '../../people/console/administration';
import { holdersOf } from '../../people/hosts/hostSubscriptions';
import { isForOwnNumbers } from '../dialInNumbers/ownNumbers';
import { nextMonth } from './nextMonth';
import { minutesOf } from './productMinutes';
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
import { keepToCurrency, ownMinutes, priced, promoNamed, subscribable, Terms } from './subscriptionTerms';

/**
 * Text from a form is converted first: "25" becomes 25. An empty field becomes 0 and is refused by
 * the minimum.
 */
const HostLimit = z.coerce.number().int().min(1, 'There must be room for at least one host.').max(1_000_000);
const Changes = z.object({
  product_id: z.coerce.number().int(),
  host_limit: HostLimit,
  billing_period: z.enum(['Monthly', 'Yearly']),
  /** The code as it was typed; empty for none. */
  promo_code: z.string().trim().max(64),
  billing_groups: Terms,
});
/**
 * Only the product and the number of hosts must be given. Without a period it is monthly, without
 * a code there is no discount, and without groups the product's minutes apply.
 */
const NewSubscription = Changes.partial().required({ product_id: true, host_limit: true });

type ById = { Params: { id: string } };

/** Subscriptions of companies, as the reseller's people give, change and end them. */
export function serveSubscriptions(service: Service): void {
  const { http, data, tables, newId, transaction } = service;

  // Ended subscriptions are listed too, unlike in currentSubscriptions.
  http.get('/organization_subscriptions', (request) => {
    const { id } = administeredCompany(service, request);
    return tables.subscriptions
      .find({ organization_id: id })
      .map((held) => subscriptionDocument(service, held));
  });

  http.post('/organization_subscriptions', (request, reply) => {
    resellerAdministrator(data, request.session);
    const { id: organization_id } = administeredCompany(service, request);
    const {
      product_id,
      host_limit,
      billing_period = 'Monthly',
      ...wish
    } = NewSubscription.parse(request.body);
    // Both lookups can refuse, so they come before an id is taken and anything is stored.
    const product = subscribable(service, organization_id, product_id);
    const promo = promoNamed(service, wish.promo_code);
    const id = newId();
    transaction(() =>
      keepSubscription(service, {
        id,
        organization_id,
        product_id: product.id,
        status: 'Active',
        expired: false,
        host_limit,
        ...priced(service, product, billing_period, promo),
        next_billing_date: nextMonth(),
        created_at: new Date().toISOString(),
        ended_at: null,
        billing_groups: ownMinutes(service, product.id, wish.billing_groups),
      }),
    );
    // Add-ons are given to nobody here. The subscription is stored by now, so giveToHosts counts
    // it among the company's plans and passes over a host who has it already.
    if (product.plan) giveToHosts(service, organization_id, id, host_limit);
    tellCompany(service, organization_id, { event: 'SUBSCRIPTION_SIGNUP_DONE' });
    return reply.code(202).send({ id });
  });

  // An id that isn't all digits and a subscription that has ended get the same 404, so an ended
  // one can be neither changed nor ended again.
  function held({ id }: ById['Params']): Subscription {
    const found = /^\d+$/.test(id) ? tables.subscriptions.get(Number(id)) : undefined;
    if (!found || !isCurrent(found)) throw new Refusal(404, 'There is no such subscription.');
    return found;
  }

  http.put<ById>('/organization_subscriptions/:id', ({ params, body, session }) => {
    resellerAdministrator(data, session);
    const before = held(params);
    const wish = Changes.partial().parse(body);
    // With 12 holders a limit of 12 passes and 11 is refused: nobody loses a subscription through
    // a lower limit.
    if (wish.host_limit !== undefined && wish.host_limit < holdersOf(service, before.id))
      throw new Refusal(422, { host_limit: ['More hosts than that have it.'] });
    // Sending the product that it already has is no change, so that product isn't checked again as
    // a new one. For another, the subscription being replaced is left out when looking for
    // duplicates.
    const isOther = wish.product_id !== undefined && wish.product_id !== before.product_id;
    const product = isOther
      ? subscribable(service, before.organization_id, wish.product_id!, before.id)
      : findProduct(service, before.product_id);
    if (isOther && product.plan !== findProduct(service, before.product_id).plan)
      throw new Refusal(422, { product_id: ['A plan can only become another plan.'] });
    const period = wish.billing_period ?? before.billing_period;
    // A code that isn't sent keeps the present one, while an empty one removes it.
    const promo =
      wish.promo_code === undefined
        ? data.promoCodes.find(({ id }) => id === before.promo_code_id)
        : promoNamed(service, wish.promo_code);
    // A code that is withdrawn later still holds for whoever has come with it.
    const hasNewCode = wish.promo_code !== undefined && (promo?.id ?? null) !== before.promo_code_id;
    // A new host limit alone isn't in this list: the price for each host stays the one agreed on,
    // even if the product costs more by now.
    const hasNewPrice = isOther || period !== before.billing_period || hasNewCode;
    if (hasNewPrice && isForOwnNumbers(service, before))
      throw new Refusal(422, "This is what the company's own numbers cost in a month. Change it there.");
    // Another product has been checked by subscribable already. This catches a new period or code
    // for a product held in a foreign currency, which would otherwise be priced by a number that
    // isn't in the company's money.
    if (hasNewPrice) keepToCurrency(service, before.organization_id, product);
    // Another product starts from its own minutes, so terms agreed for the old one don't carry
    // over. Otherwise the present terms are the base, and only groups named in the request are
    // overwritten.
    const groups = isOther ? minutesOf(service, product.id) : [...groupsOf(service, before)];
    // Conditions that are false spread nothing, which leaves the values of before. A new period
    // arrives through priced and starts a new billing date. The minutes are written out even where
    // they were null, so from then on the subscription no longer follows the product's.
    const now = keepSubscription(service, {
      ...before,
      product_id: product.id,
      host_limit: wish.host_limit ?? before.host_limit,
      ...(hasNewPrice && priced(service, product, period, promo)),
      ...(period !== before.billing_period && { next_billing_date: nextMonth() }),
      billing_groups: ownMinutes(service, product.id, wish.billing_groups, groups),
    });
    // The returned state is used, not the one passed in: a credit can move the billing date and
    // settle open invoices, which may set the status.
    return subscriptionDocument(service, now);
  });

  http.delete<ById>('/organization_subscriptions/:id', ({ params, session }) => {
    resellerAdministrator(data, session);
    return subscriptionDocument(service, endSubscription(service, held(params)));
  });
}

/** A new plan is for the hosts who have none, as many as it has room for. */
function giveToHosts(service: Service, organization_id: number, id: number, host_limit: number): void {
  const { data } = service;
  // Add-ons don't count: a host who has only those is still without a plan.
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
  // With room for 3 and 5 hosts without a plan, the first 3 in the order of the accounts get it.
  // The id is added to the list, so their add-ons stay.
  for (const account of without.slice(0, host_limit))
    touch(account).subscription_ids = [...(account.subscription_ids ?? []), id];
}
