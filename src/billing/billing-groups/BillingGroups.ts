import { ResourceActions, ResourceApi, ResourceListStore, ResourceServerActions } from '@/core/resources';

/** What a minute of some dial-in numbers costs in one subscription, and how many come with it. */
export interface SubscriptionBillingGroup {
  readonly id: number;
  /** By this dial-in numbers name the group. */
  readonly grouped_billing_id: number | null;
  readonly subscription_id: number;
  readonly rate: number | string | null;
  readonly free_usage: number;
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
  /** Those of the signed-in account's subscriptions. */
  getAll() {
    return this.index();
  }
}

export const BillingGroupActions = new Actions(api, 'SUBSCRIPTION_BILLING_GROUPS');
export const SubscriptionBillingGroupsStore = new ResourceListStore('SUBSCRIPTION_BILLING_GROUPS');
