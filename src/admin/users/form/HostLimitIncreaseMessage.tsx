import { Site } from '@/session/site';
import { CurrencyAmount } from '@/ui/money/CurrencyAmount';
import { Text } from '@/ui/text';
import type { CompanySubscription } from '../companySubscriptions';

type Props = { subscriptions: readonly CompanySubscription[]; currency: string };

/** What it takes to give a host a place where all are taken. */
export function HostLimitIncreaseMessage({ subscriptions, currency }: Props) {
  const increase = Site.isCustomerBillingEnabled()
    ? subscriptions.reduce((sum, { per_user_amount }) => sum + Math.max(Number(per_user_amount ?? 0), 0), 0)
    : 0;
  if (!increase) return <Text id="users.confirm_subscription_host_limit_increase" />;
  return (
    <Text
      id="users.confirm_subscription_host_limit_and_billing_increase"
      values={{ billingIncrease: <CurrencyAmount value={increase} code={currency} /> }}
    />
  );
}
