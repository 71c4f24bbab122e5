export {
  DialInBillingGroupActions,
  DialInBillingGroupsStore,
  type ProductBillingGroup,
  ProductBillingGroupActions,
  ProductBillingGroupsStore,
} from './ProductBillingGroups';
