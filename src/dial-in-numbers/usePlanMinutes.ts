import { useEffect, useState } from 'react';
import type { PremiumMinutes } from './DialInNumberRow';

/** What the account's plan includes of paid minutes, and how many of them are used in this billing cycle. */
async function loadMinutes(): Promise<PremiumMinutes> {
  const { PurchasedProducts, PurchasedProductsStore, UsageSummaries, UsageSummariesStore } = await import(
    '@/billing/usage'
  );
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

export function usePlanMinutes(): PremiumMinutes {
  const [minutes, setMinutes] = useState<PremiumMinutes>({});
  useEffect(() => {
    let isOpen = true;
    // without an answer every number stands with its price
    loadMinutes()
      .then((loaded) => isOpen && setMinutes(loaded))
      .catch(() => undefined);
    return () => {
      isOpen = false;
    };
  }, []);
  return minutes;
}
