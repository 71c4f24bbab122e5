import type { Service } from '../../../ground/service';
import { signedIn } from '../../people/accounts/rights';
import { administeredCompany } from '../../people/console/administration';
import { currencyOf } from '../billing/BillingAccount';
import { nextMonth } from './nextMonth';
import { findProduct } from './products';
import { currentSubscriptions, groupsOf, subscriptionDocument } from './subscriptions';

/** What hosts have of their company's subscriptions, and the minutes that come with each. */
export function serveOwnSubscriptions(service: Service): void {
  const { http, data, tables } = service;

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

  /** The included minutes are the company's: each host reads what all of them have used, by group of numbers. */
  const usedThisMonth = (organization_id: number) =>
    tables.charges.sums('minutes', 'grouped_billing_id', {
      organization_id,
      month: new Date().toISOString().slice(0, 7),
    });

  http.get('/purchased_products', ({ session }) =>
    ownSubscriptions(session).map((one) => {
      const { id, product_id, product_name, plan, billing_amount } = subscriptionDocument(service, one);
      return {
        id: product_id,
        name: product_name,
        plan,
        billing_amount,
        currency: currencyOf(data, one.organization_id),
        billing_group: groupsOf(service, one).map(({ grouped_billing_id, free_usage, rate }) => ({
          billing_group: grouped_billing_id,
          free_usage,
          rate,
          used: usedThisMonth(one.organization_id).get(grouped_billing_id) ?? 0,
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
