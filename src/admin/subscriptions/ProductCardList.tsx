/*
 * Joins each product with what one company has of it and shows the pairs as cards. Subscription,
 * billing groups and hosts in use are looked up in the stores, one after the other, by the
 * subscription's id. An empty list shows the given message, or nothing without one.
 */
import { SubscriptionBillingGroupsStore } from '@/billing/billing-groups';
import type { HeldProduct } from '@/billing/products';
import { OrganizationSubscriptionsStore } from '@/billing/subscriptions';
import { useStore } from '@/core/dispatcher';
import type { MessageId } from '@/locales';
import { Site } from '@/session/site';
import { Text } from '@/ui/text';
import { AdminUrls } from '../AdminUrls';
import { OrganizationUsersStore } from '../users/data';
import { ProductCard } from './ProductCard';

type Props = {
  orgID: number;
  products: readonly HeldProduct[];
  noProductsMessage?: MessageId;
  isResellerAdmin: boolean;
};

/**
 * A component for each product, because hooks can't be called inside the loop over the products.
 */
function CompanyProduct({
  orgID,
  product,
  isResellerAdmin,
}: Omit<Props, 'products'> & { product: HeldProduct }) {
  const subscription = useStore(OrganizationSubscriptionsStore, () =>
    OrganizationSubscriptionsStore.findByProductId(orgID, product.id),
  );
  // The hooks below must run in every render, so a product without a subscription asks the stores
  // with id 0 instead of skipping them.
  const id = subscription?.id ?? 0;
  const billingGroups = useStore(SubscriptionBillingGroupsStore, () =>
    SubscriptionBillingGroupsStore.where({ subscription_id: id }),
  );
  // Passed on without a subscription too, but the card reads it only where there is one.
  const hostsInUse = useStore(OrganizationUsersStore, () =>
    OrganizationUsersStore.getUserCountForSubscription(orgID, id),
  );
  const customerBilling = useStore(Site, Site.isCustomerBillingEnabled);
  return (
    <ProductCard
      product={product}
      subscription={subscription}
      billingGroups={billingGroups}
      subscriptionChargesUsage={SubscriptionBillingGroupsStore.chargesForSubscription(id)}
      hostsInUse={hostsInUse}
      isResellerAdmin={isResellerAdmin}
      customerBilling={customerBilling}
      onChangeLink={
        isResellerAdmin && subscription
          ? AdminUrls.buildRecordUrl('/billing/subscriptions', subscription.id)
          : undefined
      }
    />
  );
}

/** A card for each product. */
export const ProductCardList = ({ products, noProductsMessage, ...rest }: Props) =>
  products.length ? (
    <div className="offers">
      {products.map((product) => (
        <CompanyProduct key={product.id} product={product} {...rest} />
      ))}
    </div>
  ) : (
    noProductsMessage && (
      <p className="offers">
        <Text id={noProductsMessage} />
      </p>
    )
  );
