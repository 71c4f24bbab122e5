import type { Service } from '../../../ground/service';
import { type DialInNumber, mayBeUsedBy } from '../../people/accounts/DialInNumber';
import { currentSubscriptions } from '../plans/subscriptions';

/**
 * Leaves the numbers that come with what a company has subscribed to. Those of no product are for everybody, and a
 * company that never had a plan is still trying things out.
 */
export function comesWithPlan(service: Pick<Service, 'tables'>, organization_id: number) {
  if (!service.tables.subscriptions.count({ organization_id })) return () => true;
  const held = new Set(currentSubscriptions(service, organization_id).map(({ product_id }) => product_id));
  return ({ product_ids = [] }: DialInNumber) =>
    !product_ids.length || product_ids.some((id) => held.has(id));
}

/** Leaves the numbers that a company's people get to see, and can dial. */
export function offeredTo(service: Pick<Service, 'tables'>, company: number) {
  const isInPlan = comesWithPlan(service, company);
  return (number: DialInNumber) =>
    number.active !== false &&
    number.display !== false &&
    mayBeUsedBy(number, company) &&
    !number.organizations_hidden_from?.includes(company) &&
    isInPlan(number);
}
