import { PurchasedProducts, PurchasedProductsStore, UsageSummaries, usedMinutes } from '@/billing/usage';
import type { PremiumMinutes } from './DialInNumberRow';

/** What the account's plan includes of paid minutes, and how many of them are used in this billing cycle. */
export async function loadPlanMinutes(): Promise<PremiumMinutes> {
  const answers = await Promise.all([PurchasedProducts.getAll(), UsageSummaries.getAll()]);
  // An add-on without minutes may have come before the plan.
  const plan = PurchasedProductsStore.getAll().find(
    (one) => PurchasedProductsStore.getTotalFreePremiumMinutes(one) > 0,
  );
  // Without knowing what is used, nobody can say that a call is still included.
  if (!plan || answers.some(({ error }) => error)) return {};
  const groups = plan.billing_group;
  const minutesUsed = usedMinutes(groups);
  const totalMinutes = PurchasedProductsStore.getTotalFreePremiumMinutes(plan);
  return {
    minutesUsed,
    totalMinutes,
    overage: minutesUsed > 0 && minutesUsed >= totalMinutes,
    includedGroups: groups.filter(({ free_usage }) => free_usage > 0).map((group) => group.billing_group),
  };
}
