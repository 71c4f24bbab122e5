export {
  isCurrent,
  type OrganizationSubscription,
  type SubscriptionStatus,
} from './OrganizationSubscription';
export {
  OrganizationSubscriptionsStore,
  type SubscriptionRequestType,
} from './OrganizationSubscriptionsStore';
export { SubscriptionsChannel } from './SubscriptionsChannel';
