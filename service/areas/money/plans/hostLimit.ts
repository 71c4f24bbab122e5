import { sumBy } from 'es-toolkit';
import { spreadHosts } from '../../../../src/billing/subscriptions/spreadHosts';
import type { Service } from '../../../ground/service';
import { holdersOf } from '../../people/hosts/hostSubscriptions';
import { findCompany } from '../../people/organizations/Company';
import { findProduct } from './products';
import { currentSubscriptions, keepSubscription, subscriptionChanges } from './subscriptions';

const plansOf = (service: Service, organization_id: number) =>
  currentSubscriptions(service, organization_id).filter(
    ({ product_id }) => findProduct(service, product_id).plan,
  );

/** Gives a company's plans as many hosts as it wants to pay for. */
export function setHostLimit(service: Service, organization_id: number, hosts: number): void {
  const spread = spreadHosts(plansOf(service, organization_id), hosts, ({ id }) => holdersOf(service, id));
  for (const { before, ...plan } of spread) if (plan.host_limit !== before) keepSubscription(service, plan);
}

/** A company that has a limit of its own has the one that its plans pay for, whoever changes them. */
export function keepHostLimit(service: Service): void {
  subscriptionChanges.of(service).add(({ organization_id }) => {
    const company = findCompany(service, organization_id);
    const plans = plansOf(service, organization_id);
    if (company.organizer_limit !== null && plans.length > 0)
      company.organizer_limit = sumBy(plans, ({ host_limit }) => host_limit);
  });
}
