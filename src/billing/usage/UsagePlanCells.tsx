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

/** What the whole cycle has used. */
export const UsagePlanTotalCell = ({ plan }: { plan: Plan }) => (
  <th data-title={plan.name}>
    {useStore(UsageSummariesStore, () =>
      UsageSummariesStore.getCurrentBillingCycleTotalBillingGroupPremiumMinutes(plan.billing_group),
    )}
  </th>
);
