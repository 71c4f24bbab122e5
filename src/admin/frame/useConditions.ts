import { BillingAccountStore } from '@/billing/accounts';
import { OrganizationSubscriptionsStore } from '@/billing/subscriptions';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Account } from '@/session/account';
import { Site } from '@/session/site';

/** Reads again what depends on the account, the site and its features: which places there are, and their names. */
export function useConditions<T>(read: () => T): T {
  useStore(Account, read);
  useStore(Site, read);
  useStore(BillingAccountStore, read);
  useStore(OrganizationSubscriptionsStore, read);
  return useStore(Features, read);
}
