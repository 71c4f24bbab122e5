export { isCurrent, type OrganizationSubscription } from './OrganizationSubscription';
export {
  OrganizationSubscriptionsStore,
  type SubscriptionRequestType,
} from './OrganizationSubscriptionsStore';
export { SubscriptionsChannel } from './SubscriptionsChannel';
export { spreadHosts } from './spreadHosts';
