import {
  PurchasedProducts,
  PurchasedProductsStore,
  UsageSummaries,
  UsageSummariesStore,
} from '@/billing/usage';
import type { PremiumMinutes } from './DialInNumberRow';

/** What the account's plan includes of paid minutes, and how many of them are used in this billing cycle. */
export async function loadPlanMinutes(): Promise<PremiumMinutes> {
  await Promise.all([PurchasedProducts.getAll(), UsageSummaries.getAll()]);
  const [plan] = PurchasedProductsStore.getAll();
  if (!plan) return {};
  const groups = plan.billing_group;
  const minutesUsed = UsageSummariesStore.getCurrentBillingCycleTotalBillingGroupPremiumMinutes(groups);
  const totalMinutes = PurchasedProductsStore.getTotalFreePremiumMinutes(plan);
  return {
    minutesUsed,
    totalMinutes,
    overage: minutesUsed > 0 && minutesUsed >= totalMinutes,
    includedGroups: groups.filter(({ free_usage }) => free_usage > 0).map((group) => group.billing_group),
  };
}
