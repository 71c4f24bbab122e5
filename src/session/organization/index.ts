export { OrganizationAPI } from './OrganizationAPI';
export type * from './OrganizationRecord';
export { OrganizationServerActions } from './OrganizationServerActions';
export { Organization, type OrganizationEvents, OrganizationStore } from './OrganizationStore';
export { type NewOrganization, type OrganizationChanges, OrganizationsActions } from './OrganizationsActions';
export { OrganizationsAPI } from './OrganizationsAPI';
export type { SubdomainValidity } from './OrganizationsServerActions';
export { OrganizationsStore } from './OrganizationsStore';
