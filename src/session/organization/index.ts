export { OrganizationAPI } from './OrganizationAPI';
export type * from './OrganizationRecord';
export { OrganizationServerActions } from './OrganizationServerActions';
export { Organization } from './OrganizationStore';
export { type OrganizationChanges, OrganizationsActions } from './OrganizationsActions';
export { OrganizationsStore } from './OrganizationsStore';
export { productName } from './productName';
