export type { HostDialIn, OrganizationUser, UserAttributes } from './OrganizationUser';
export { OrganizationUsersStore } from './OrganizationUsersStore';
export { User, type UserImport } from './User';
export { UserActions } from './UserActions';
