import { FeatureType } from '../../../../src/core/constants/featureTypes';
import type { Service } from '../../../ground/service';
import { administers, isResellerAdmin } from '../../people/accounts/rights';
import { type Asker, type Features, featureRules } from '../../people/features';
import { findProduct } from './products';
import { currentSubscriptions } from './subscriptions';

const higher = (a: string | null | undefined, b: string | null) =>
  a == null || Number(b) > Number(a) ? b : a;

/**
 * A company has what its plans and add-ons bring, of what this deployment offers. One that never had a plan is still
 * trying things out: it has everything.
 */
function keepToPlan(service: Service, features: Features, { company }: Asker): void {
  if (!service.tables.subscriptions.count({ organization_id: company.id })) return;
  const brought = new Map<number, string | null>();
  for (const { product_id } of currentSubscriptions(service, company.id))
    for (const [type, param] of Object.entries(findProduct(service, product_id).features))
      brought.set(Number(type), higher(brought.get(Number(type)), param));
  for (const { type, param, isExtra } of service.data.features) {
    if (isExtra && brought.has(type)) features.set(type, param);
    if (isExtra || !features.has(type)) continue;
    if (!brought.has(type)) features.delete(type);
    else if (param !== undefined) {
      const own = brought.get(type) || param;
      features.set(type, typeof param === 'number' ? Number(own) : own);
    }
  }
}

export function servePlanFeatures(service: Service): void {
  featureRules.of(service).add((features, asker) => {
    keepToPlan(service, features, asker);
    const { account, company } = asker;
    // What administrators have, whatever their company has subscribed to.
    if (!account || !administers(account, company.id)) return;
    features.set(FeatureType.EXEMPT_FROM_PER_ORGANIZER_MINIMUM_FEES, undefined);
    if (!isResellerAdmin(account)) return;
    features.set(FeatureType.PRODUCT_FEATURES, undefined);
    features.set(FeatureType.DIAL_IN_NUMBER_SUMMARY, undefined);
    // A brand without companies looks after its hosts.
    if (!service.data.site.has_organizations) features.set(FeatureType.HOSTS_REPORT, undefined);
  });
}
