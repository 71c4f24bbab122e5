export {
  type DialInBillingGroup,
  DialInBillingGroupActions,
  DialInBillingGroupsStore,
  type GroupOption,
  type ProductBillingGroup,
  ProductBillingGroupActions,
  ProductBillingGroupsStore,
} from './ProductBillingGroups';
