import { ProductsStore } from '@/billing/products';
import { type OrganizationSubscription, OrganizationSubscriptionsStore } from '@/billing/subscriptions';
import { useStore } from '@/core/dispatcher';

/** What a company can give a host. */
export type CompanySubscription = Pick<
  OrganizationSubscription,
  'id' | 'plan' | 'product_name' | 'host_limit' | 'per_user_amount' | 'billing_period'
>;

export const useCompanySubscriptions = (organizationId: number): readonly CompanySubscription[] =>
  useStore(OrganizationSubscriptionsStore, () =>
    OrganizationSubscriptionsStore.getCurrentSubscriptions(organizationId),
  );

/** In which currency the company in view pays: its products come with their prices in it. */
export const useCompanyCurrency = () =>
  useStore(ProductsStore, () => ProductsStore.all()[0]?.currency ?? 'usd');
