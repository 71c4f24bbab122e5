export { BillingGroupName } from './BillingGroupName';
export {
  BillingGroupActions,
  type SubscriptionBillingGroup,
  SubscriptionBillingGroupsStore,
} from './BillingGroups';
