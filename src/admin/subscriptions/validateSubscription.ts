import { OrganizationUsersStore } from '../users/data';
import type { SubscriptionWish } from './Subscription';

type Refusal = 'SUBSCRIBE_INVALID_BILLING_GROUPS' | 'SUBSCRIBE_INVALID_HOST_LIMIT';

/** What keeps a subscription from being sent, if anything does. */
export function validateSubscription({
  id,
  organization_id,
  host_limit,
  billing_groups = {},
}: SubscriptionWish): Refusal | undefined {
  const isNegative = Object.values(billing_groups).some(
    ({ free_usage, rate }) => Number.parseInt(String(free_usage), 10) < 0 || Number(rate) < 0,
  );
  if (isNegative) return 'SUBSCRIBE_INVALID_BILLING_GROUPS';
  const assigned =
    id === undefined ? 1 : OrganizationUsersStore.getUserCountForSubscription(organization_id, id);
  // An emptied field is no number, and no limit either.
  const isTooLow = host_limit !== undefined && !(host_limit >= Math.max(assigned, 1));
  return isTooLow ? 'SUBSCRIBE_INVALID_HOST_LIMIT' : undefined;
}
