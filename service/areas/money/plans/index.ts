/*
 * Joins the catalogue and the subscriptions to the rest of the service. The catalogue is seeded or
 * topped up from the stored data; at the start the routes are served, and then handlers are added
 * to lists that other areas own. Through these, hosts, call rates, company figures and departures
 * work from the subscriptions that are current at the moment of asking, so nothing is cached here.
 */
import { uniqBy } from 'es-toolkit';
import { isCurrent } from '../../../../src/billing/subscriptions/OrganizationSubscription';
import { defineArea } from '../../../ground/area';
import { companyLeaves } from '../../people/accounts/accountEnds';
import { dropSubscription, hostSubscriptions } from '../../people/hosts/hostSubscriptions';
import { companyFigures } from '../../people/organizations/Company';
import { firstMinutes } from '../billingGroups';
import { usageRates } from '../usage/usageRates';
import { missingProducts, seedProducts } from './firstProducts';
import { keepHostLimit } from './hostLimit';
import { servePlanFeatures } from './planFeatures';
import { findProduct, type Product } from './products';
import { serveOwnSubscriptions } from './serveOwnSubscriptions';
import { serveProducts } from './serveProducts';
import { serveSubscriptions } from './serveSubscriptions';
import {
  currentSubscriptions,
  endSubscription,
  groupsOf,
  keepSubscription,
  openSubscriptionsChannel,
  subscriptionChanges,
  subscriptionDocument,
} from './subscriptions';

/** The worst of a company's subscriptions is how it stands. */
const BY_URGENCY = ['Suspended', 'Grace Period', 'Active'] as const;

export default defineArea({
  name: 'products',
  byRecord: true,
  seed: seedProducts,
  // Older releases took the same numbers for every currency. What is subscribed already stays as it is.
  upgrade(old, data) {
    const held = old as Product[];
    const missing = missingProducts(data, held);
    // Only the added products get their first minutes, so the groups of those already held aren't
    // entered twice.
    data.billingGroups.products.push(...firstMinutes(missing));
    return [...held, ...missing];
  },
  tables: {
    subscriptions: { by: ['organization_id'] },
  },
  start(service) {
    const { tables } = service;
    serveProducts(service);
    serveSubscriptions(service);
    serveOwnSubscriptions(service);
    servePlanFeatures(service);

    openSubscriptionsChannel(service);

    hostSubscriptions.of(service).add(({ id: company }) =>
      currentSubscriptions(service, company).map((held) => ({
        ...subscriptionDocument(service, held),
        // Saves the subscription as it was when the list was made, with nothing but the host limit
        // replaced.
        raise: (host_limit) => void keepSubscription(service, { ...held, host_limit }),
      })),
    );
    subscriptionChanges.of(service).add((now) => {
      // Runs on each change, but a subscription that is still current keeps its hosts.
      if (!isCurrent(now)) dropSubscription(service, now.id);
    });
    keepHostLimit(service);

    companyLeaves.of(service).add((id) => {
      for (const held of currentSubscriptions(service, id)) endSubscription(service, held);
    });

    // What calls cost whom: add-ons bring groups of numbers too. The first terms of a group count.
    usageRates.of(service).add(({ id }) => {
      const groups = currentSubscriptions(service, id).flatMap((held) => groupsOf(service, held));
      return uniqBy(groups, ({ grouped_billing_id }) => grouped_billing_id).map(
        ({ description, ...terms }) => ({
          ...terms,
          name: description.replace(/^billing_groups\.names\./, ''),
        }),
      );
    });

    companyFigures.of(service).add(({ id, deleted_at }) => {
      const current = deleted_at ? [] : currentSubscriptions(service, id);
      // A deleted company counts as having nothing current. With earlier subscriptions it is
      // 'Cancelled'; one that never had any adds no figures.
      if (!current.length)
        return tables.subscriptions.count({ organization_id: id })
          ? { status: 'Cancelled', product_name: '' }
          : {};
      const names = current
        .map(({ product_id }) => findProduct(service, product_id))
        .filter(({ plan }) => plan)
        .map(({ display_name }) => display_name);
      // The order of BY_URGENCY decides: 'Active' beside 'Grace Period' gives 'Grace Period'.
      // Add-ons count here, though product_name lists plans alone.
      const status = BY_URGENCY.find((one) => current.some((held) => held.status === one)) ?? 'Active';
      return { status, product_name: names.join(', ') };
    });
  },
});
