import { type OrganizationSubscription, OrganizationSubscriptionsStore } from '@/billing/subscriptions';
import { useStore } from '@/core/dispatcher';
import type { FilledMessage } from '@/locales';
import { Alert, type AlertType } from '@/ui/alert/Alert';
import { Link } from '@/ui/link/Link';
import { Text } from '@/ui/text';
import { AdminUrls } from '../AdminUrls';

const DAY_MS = 24 * 3600 * 1000;
const SOON_DAYS = 7;

/** What is out of order with a subscription; nothing while it is paid and goes on. */
function stateOf({
  status,
  next_billing_date,
}: OrganizationSubscription): [AlertType, FilledMessage] | undefined {
  if (status === 'Active') return undefined;
  if (status === 'Grace Period') return ['warning', { id: 'subscriptions.status_message.grace_period' }];
  if (status === 'Suspended') return ['error', { id: 'subscriptions.status_message.suspended' }];
  // One that was cancelled and still runs ends where the next period would begin.
  const days = Math.ceil((Date.parse(next_billing_date) - Date.now()) / DAY_MS);
  if (!(days > 0)) return ['error', { id: 'subscriptions.expiry.expired' }];
  return days > SOON_DAYS
    ? ['info', { id: 'subscriptions.expiry.expires', values: { days } }]
    : ['warning', { id: 'subscriptions.expiry.expires_soon', values: { days } }];
}

type Props = {
  subscription: OrganizationSubscription;
  /** Leads to where it can be paid. */
  canPay?: boolean | undefined;
};

/** Tells whoever pays for a subscription that its payment failed, that it is suspended, or when it ends. */
export function SubscriptionState({ subscription, canPay }: Props) {
  const [type, text] = stateOf(subscription) ?? [];
  if (!text) return null;
  const isUnpaid = subscription.status !== 'Cancelled';
  return (
    <Alert
      open
      type={type}
      message={
        <>
          <Text id={text} />{' '}
          {canPay && isUnpaid && (
            <Link to={AdminUrls.buildCompanyUrl('/billing/make-payment')}>
              <Text id="sidebar.billing.make_payment" />
            </Link>
          )}
        </>
      }
    />
  );
}

/** The same on the pages where a company pays: once, however many subscriptions wait for it. */
export function UnpaidSubscription({ orgID, canPay }: { orgID: number | undefined; canPay?: boolean }) {
  const unpaid = useStore(OrganizationSubscriptionsStore, () =>
    OrganizationSubscriptionsStore.getUnpaid(orgID ?? 0),
  );
  return unpaid ? <SubscriptionState subscription={unpaid} canPay={canPay} /> : null;
}
