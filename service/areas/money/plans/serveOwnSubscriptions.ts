import type { Service } from '../../../ground/service';
import { signedIn } from '../../people/accounts/rights';
import { administeredCompany } from '../../people/console/administration';
import { findCompany } from '../../people/organizations/Company';
import { currencyOf } from '../billing/BillingAccount';
import { ratesOf } from '../usage/usageRates';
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

  /** For the console the terms of each subscription; for hosts what calls to each group of numbers are charged by. */
  http.get<{ Querystring: { organization_id?: string } }>('/subscription_billing_groups', (request) => {
    if (request.query.organization_id) {
      const { id } = administeredCompany(service, request);
      const currency = currencyOf(data, id);
      return currentSubscriptions(service, id).flatMap((one) =>
        groupsOf(service, one).map((group) => ({
          id: one.id * 1000 + group.grouped_billing_id,
          subscription_id: one.id,
          currency,
          ...group,
        })),
      );
    }
    const company = findCompany(service, signedIn(data, request.session).organization_id);
    const currency = currencyOf(data, company.id);
    const used = usedThisMonth(company.id);
    return ratesOf(service, company).map(({ name, ...rate }) => ({
      id: rate.grouped_billing_id,
      subscription_id: null,
      currency,
      description: name,
      used: used.get(rate.grouped_billing_id) ?? 0,
      ...rate,
    }));
  });
}
