import { BillingAccountStore } from '@/billing/accounts';
import { OrganizationSubscriptionsStore } from '@/billing/subscriptions';
import type { FeatureFlagName } from '@/core/constants';
import { Features } from '@/core/features';
import { Account } from '@/session/account';
import { Site } from '@/session/site';
import { companyIdInView } from './company/companyInView';

/** What the tables of places ask: who looks, and what the site does. */
export const isReseller = () => Account.isResellerAdmin();
export const billsCustomers = () => Site.isCustomerBillingEnabled();
/** Companies whose card isn't charged by itself, or couldn't be. */
export const paysByHand = () =>
  billsCustomers() &&
  (BillingAccountStore.findByAttribute('organization_id', companyIdInView())?.automatic_billing === false ||
    OrganizationSubscriptionsStore.getUnpaid(companyIdInView() ?? 0) !== undefined);
export const isResellerOrBills = () => isReseller() || billsCustomers();
/** A site without companies has only hosts. */
export const hasCompanies = () => Boolean(Site.get('has_organizations')) || Site.isDunvale();
export const hasFeature = (name: FeatureFlagName) => () => Features.enabled(name);
export const never = () => false;
