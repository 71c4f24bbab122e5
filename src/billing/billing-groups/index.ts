export {
  BillingGroupActions,
  type SubscriptionBillingGroup,
  SubscriptionBillingGroupsStore,
} from './BillingGroups';
export { groupText } from './groupText';
