import type { OrganizationSubscription } from '@/billing/subscriptions';
import { CurrencyAmount } from '@/ui/money/CurrencyAmount';
import { Text } from '@/ui/text';
import { useCompanyCurrency } from '../users/companySubscriptions';

type Props = {
  subscription: Pick<OrganizationSubscription, 'paid_ahead'>;
  /** Whether it ends; else it only costs something else from next month on. */
  isEnding?: boolean;
};

/** What becomes of the months that are paid, when a subscription ends or changes before they are over. */
export function PaidAhead({ subscription: { paid_ahead }, isEnding }: Props) {
  const currency = useCompanyCurrency();
  if (!paid_ahead) return null;
  const { months, amount } = paid_ahead;
  if (months > 0)
    return (
      <Text
        id="subscriptions.paid_ahead"
        values={{ months, amount: <CurrencyAmount value={amount} code={currency} /> }}
      />
    );
  return isEnding ? <Text id="subscriptions.paid_this_month" /> : null;
}
