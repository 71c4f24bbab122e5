/*
 * Fills one message with a billing group's name, its included minutes and its rate; minutes or a
 * rate that are missing or can't be read count as 0, and a group without a message gets the
 * unlimited-minutes text.
 */
import { groupText, type SubscriptionBillingGroup } from '@/billing/billing-groups';
import { CurrencyAmount } from '@/ui/money/CurrencyAmount';
import { Text } from '@/ui/text';

type Props = { group: SubscriptionBillingGroup; currency: string };

/** "Toll-free: 100 minutes included, $0.039 / minute / caller" */
export const BillingGroupTerms = ({ group, currency }: Props) => (
  <Text
    id={group.message ?? 'product.billing_group.unlimited_minutes'}
    values={{
      description: (
        <b>
          <Text id={groupText(group.description)} />
        </b>
      ),
      minutes: Number.parseInt(String(group.free_usage), 10) || 0,
      rate: <CurrencyAmount value={Number(group.rate) || 0} code={currency} addedDecimalDigits={1} />,
    }}
  />
);
