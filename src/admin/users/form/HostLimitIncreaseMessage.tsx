import { Site } from '@/session/site';
import { CurrencyAmount } from '@/ui/money/CurrencyAmount';
import { Text } from '@/ui/text';
import type { CompanySubscription } from '../companySubscriptions';

type Props = { subscriptions: readonly CompanySubscription[]; currency: string };

/** What a host adds to a month's payment. */
const monthly = ({ per_user_amount, billing_period }: CompanySubscription) =>
  Math.max(Number(per_user_amount ?? 0), 0) / (billing_period === 'Yearly' ? 12 : 1);

/** What it takes to give a host a place where all are taken. */
export function HostLimitIncreaseMessage({ subscriptions, currency }: Props) {
  const increase = Site.isCustomerBillingEnabled()
    ? Math.round(subscriptions.reduce((sum, subscription) => sum + monthly(subscription), 0))
    : 0;
  if (!increase) return <Text id="users.confirm_subscription_host_limit_increase" />;
  return (
    <Text
      id="users.confirm_subscription_host_limit_and_billing_increase"
      values={{ billingIncrease: <CurrencyAmount value={increase} code={currency} /> }}
    />
  );
}
