/*
 * Prints one line for each storage limit that the subscriptions store works out for a company, and
 * nothing while it has no subscriptions.
 */
import { OrganizationSubscriptionsStore } from '@/billing/subscriptions';
import { useStore } from '@/core/dispatcher';
import { Text } from '@/ui/text';

type Props = { organizationID: number; className?: string };

/** How much room each subscription of a company brings. */
export function StorageLimits({ organizationID, className }: Props) {
  // Watching the subscriptions is what redraws the lines; the limits themselves are worked out
  // anew at each render.
  const subscriptions = useStore(OrganizationSubscriptionsStore, () =>
    OrganizationSubscriptionsStore.allForOrganization(organizationID),
  );
  return subscriptions.length === 0
    ? null
    : OrganizationSubscriptionsStore.getStorageLimits(organizationID).map(
        ({ id, product_name, storage_limit }) => (
          <p key={id} className={className}>
            <Text id="storage.admin.storage_limit" values={{ product_name, storage_limit }} />
          </p>
        ),
      );
}
