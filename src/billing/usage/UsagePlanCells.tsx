import { sumBy } from 'es-toolkit';
import { useStore } from '@/core/dispatcher';
import { type PlanBillingGroup, UsageSummariesStore, type UsageSummary } from './UsageSummariesStore';

interface Plan {
  readonly name: string;
  readonly billing_group: readonly PlanBillingGroup[];
}

/** The column of a plan that includes premium minutes. */
export const UsagePlanHeaderCell = ({ plan }: { plan: Plan }) => <th scope="col">{plan.name}</th>;

/** What one meeting has used of them. */
export const UsagePlanMinutesCell = ({ plan, usageSummary }: { plan: Plan; usageSummary: UsageSummary }) => (
  <td data-title={plan.name}>
    {UsageSummariesStore.getTotalConferenceUsagePremiumMinutes(plan.billing_group, usageSummary)}
  </td>
);

type TotalProps = {
  plan: Plan;
  /** The listed meetings; without them, all of the cycle. */
  usageSummaries?: readonly UsageSummary[];
};

/** What all of them have used. */
export function UsagePlanTotalCell({ plan, usageSummaries }: TotalProps) {
  const cycle = useStore(UsageSummariesStore, UsageSummariesStore.getCurrentBillingCycleUsageSummaries);
  const minutes = (summary: UsageSummary) =>
    UsageSummariesStore.getTotalConferenceUsagePremiumMinutes(plan.billing_group, summary);
  return <th data-title={plan.name}>{sumBy([...(usageSummaries ?? cycle)], minutes)}</th>;
}
