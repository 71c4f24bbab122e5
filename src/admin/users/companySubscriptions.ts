/*
 * Gives components the subscriptions of a company and the currency it pays in, read from the
 * billing stores through `useStore`. Nothing is requested here; until a billing account is found
 * the currency is `usd`.
 */
import { BillingAccountStore } from '@/billing/accounts';
import { type OrganizationSubscription, OrganizationSubscriptionsStore } from '@/billing/subscriptions';
import { useStore } from '@/core/dispatcher';
import { companyIdInView } from '../company/companyInView';

/** What a company can give a host. */
export type CompanySubscription = Pick<
  OrganizationSubscription,
  'id' | 'plan' | 'product_name' | 'host_limit' | 'per_user_amount' | 'billing_period'
>;

/**
 * Plans and add-ons come together; OrganizationUsersTable tells an add-on by its missing `plan`.
 */
export const useCompanySubscriptions = (organizationId: number): readonly CompanySubscription[] =>
  useStore(OrganizationSubscriptionsStore, () =>
    OrganizationSubscriptionsStore.getCurrentSubscriptions(organizationId),
  );

/** The currency in which the company in view pays. */
export const useCompanyCurrency = () =>
  useStore(
    BillingAccountStore,
    () => BillingAccountStore.findByAttribute('organization_id', companyIdInView())?.currency ?? 'usd',
  );
