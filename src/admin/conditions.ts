import type { FeatureFlagName } from '@/core/constants';
import { Features } from '@/core/features';
import { Account } from '@/session/account';
import { Site } from '@/session/site';

/** What the tables of places ask: who looks, and what the site does. */
export const isReseller = () => Account.isResellerAdmin();
export const billsCustomers = () => Site.isCustomerBillingEnabled();
export const isResellerOrBills = () => isReseller() || billsCustomers();
/** A site without companies has only hosts. */
export const hasCompanies = () => Boolean(Site.get('has_organizations')) || Site.isDunvale();
export const hasFeature = (name: FeatureFlagName) => () => Features.enabled(name);
export const never = () => false;
