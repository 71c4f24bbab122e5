/*
 * Draws one bar for each purchased plan that includes premium minutes, with what is used, what is
 * left or over, and the rate beyond the plan. useCountedPlans picks the plans, PlanUsageBars lists
 * them, and PlanUsage joins each plan with the minutes used from UsageSummariesStore.
 */
import {
  type PurchasedProduct,
  PurchasedProductsStore,
  UsageSummariesStore,
  usedMinutes,
} from '@/billing/usage';
import { useStore } from '@/core/dispatcher';
import { CurrencyAmount } from '@/ui/money/CurrencyAmount';
import { ProgressBar } from '@/ui/progress/ProgressBar';
import { FormattedNumber, Text, useIntl } from '@/ui/text';
import { Tooltip } from '@/ui/tooltip/Tooltip';

/** The plans that include premium minutes. */
export const useCountedPlans = (): readonly PurchasedProduct[] =>
  useStore(PurchasedProductsStore, () =>
    PurchasedProductsStore.getAll().filter(
      (plan) => PurchasedProductsStore.getTotalFreePremiumMinutes(plan) > 0,
    ),
  );

/** How much of each plan's minutes is gone. */
export function PlanUsageBars() {
  // The filter lets only totals above zero through, so each bar has a real total to measure
  // against.
  const plans = useCountedPlans();
  if (plans.length === 0) return null;
  return (
    <div className="uses" id="thermometer-bar">
      {plans.map((plan) => (
        <PlanUsage key={plan.id} plan={plan} />
      ))}
      <p className="uses__note quiet">
        <Text id="settings.usage_summary.shared" />
      </p>
    </div>
  );
}

function PlanUsage({ plan }: { plan: PurchasedProduct }) {
  // Usage is looked up by billing group, so two plans of the same group show the same used
  // minutes.
  const used = useStore(UsageSummariesStore, () => usedMinutes(plan.billing_group));
  const amount = PurchasedProductsStore.getTotalFreePremiumMinutes(plan);
  const days = PurchasedProductsStore.getRemainingDays(plan);
  const rate = PurchasedProductsStore.getOverageRateofFreeUsageMinites(plan);
  // With 1200 minutes used of 1000 this is true, and the line below the bar gives 200 as overage.
  // At exactly 1000 it is false and 0 remain.
  const isOver = used > amount;
  const { formatNumber } = useIntl();
  // Negative days mean that the cycle has passed: -3 picks the passed_cycle text with the number
  // 3. Zero still counts as inside the cycle.
  const tooltip = {
    id: days < 0 ? 'themometer_bar.tooltip.passed_cycle' : 'themometer_bar.tooltip',
    values: { used: formatNumber(used), amount: formatNumber(amount), days: Math.abs(days) },
  } as const;
  return (
    <Tooltip text={tooltip}>
      <div className="use">
        <p>
          <b>
            <Text id="themometer_bar.plan_name" values={{ name: plan.name }} />
          </b>
          <span className="quiet">
            <FormattedNumber value={used} /> / <FormattedNumber value={amount} />
          </span>
        </p>
        <ProgressBar
          amount={used}
          total={amount}
          aria-label={plan.name}
          {...(isOver && { style: 'error' })}
        />
        <p className="small">
          <span className={isOver ? 'use__over' : undefined}>
            <Text
              id={isOver ? 'themometer_bar.overage_usage.label' : 'themometer_bar.remaining_usage.label'}
              values={{ amount: formatNumber(Math.abs(amount - used)) }}
            />
          </span>
          <span className="quiet">
            <Text
              id="themometer_bar.overage_rate"
              values={{
                rate: <CurrencyAmount value={rate} code={plan.currency ?? 'usd'} addedDecimalDigits={1} />,
              }}
            />
          </span>
        </p>
      </div>
    </Tooltip>
  );
}
