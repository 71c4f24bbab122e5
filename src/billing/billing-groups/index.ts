export {
  BillingGroupActions,
  type SubscriptionBillingGroup,
  SubscriptionBillingGroupsStore,
} from './BillingGroups';
