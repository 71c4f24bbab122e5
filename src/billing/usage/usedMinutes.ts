import { sumBy } from 'es-toolkit';
import { type PlanBillingGroup, UsageSummariesStore } from './UsageSummariesStore';

/**
 * How many of a plan's included minutes are gone in the current cycle. All hosts of a company share them, so the service
 * counts them; one that doesn't leaves the own meetings.
 */
export function usedMinutes(groups: readonly PlanBillingGroup[]): number {
  const included = groups.filter(({ free_usage }) => free_usage > 0);
  return included.some(({ used }) => used === undefined)
    ? UsageSummariesStore.getCurrentBillingCycleTotalBillingGroupPremiumMinutes(groups)
    : sumBy(included, ({ used = 0 }) => used);
}
