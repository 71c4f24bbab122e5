export {
  type AccountSubscription,
  AccountSubscriptionActions,
  AccountSubscriptionsStore,
} from './AccountSubscriptions';
