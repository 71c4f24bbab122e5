export { AccountSubscriptionActions, AccountSubscriptionsStore } from './AccountSubscriptions';
