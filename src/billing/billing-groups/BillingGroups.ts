import { ResourceActions, ResourceApi, ResourceListStore, ResourceServerActions } from '@/core/resources';
import type { MessageId } from '@/locales';

/** What a minute of some dial-in numbers costs in one subscription, and how many come with it. */
export interface SubscriptionBillingGroup {
  readonly id: number;
  /** "billing_groups.names.local" */
  readonly description?: string;
  /** Says what its minutes cost; the store finds it. */
  readonly message?: MessageId;
  /** The id by which dial-in numbers name the group. */
  readonly grouped_billing_id: number | null;
  /** The subscription; null in the list for hosts, who read what their company pays in any case. */
  readonly subscription_id: number | null;
  /** In the smallest unit of the currency, with a fraction. */
  readonly rate: number | string | null;
  readonly currency?: string;
  /** How many minutes are included in a month, and how many of them all hosts of the company have used. */
  readonly free_usage: number;
  readonly used?: number;
}

declare module '@/core/resources' {
  interface ListResources {
    SUBSCRIPTION_BILLING_GROUPS: SubscriptionBillingGroup;
  }
}

const api = new ResourceApi(
  '/subscription_billing_groups',
  new ResourceServerActions('SUBSCRIPTION_BILLING_GROUPS'),
);

class Actions extends ResourceActions<'SUBSCRIPTION_BILLING_GROUPS'> {
  /** Reads the groups of the signed-in account's subscriptions. */
  getAll() {
    return this.index();
  }
}

export const BillingGroupActions = new Actions(api, 'SUBSCRIPTION_BILLING_GROUPS');

const numberIn = (value: number | string | null) => Number.parseFloat(String(value)) || 0;

function messageOf({ rate, free_usage }: SubscriptionBillingGroup): MessageId {
  if (!numberIn(rate)) return 'product.billing_group.unlimited_minutes';
  return Math.trunc(numberIn(free_usage))
    ? 'product.billing_group.per_minute_with_overage'
    : 'product.billing_group.per_minute';
}

class SubscriptionBillingGroups extends ResourceListStore<'SUBSCRIPTION_BILLING_GROUPS'> {
  protected override update(record: SubscriptionBillingGroup): SubscriptionBillingGroup {
    const group = super.update(record);
    return { ...group, message: messageOf(group) };
  }
  /** Whether its minutes by telephone cost something. */
  chargesForSubscription = (subscription_id: number | string) =>
    this.where({ subscription_id }).some(({ rate }) => numberIn(rate) !== 0);
}
export const SubscriptionBillingGroupsStore = new SubscriptionBillingGroups('SUBSCRIPTION_BILLING_GROUPS');
