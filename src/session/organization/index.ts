export type * from './OrganizationRecord';
export { Organization, type OrganizationEvents, OrganizationStore } from './OrganizationStore';
