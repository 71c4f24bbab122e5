/*
 * Offers the hosts of the company in view in the form that a list expects, keeping no records
 * itself: reads go to OrganizationUsersStore, whose changes it passes on.
 */
import { Emitter, type StoreEvents } from '@/core/dispatcher';
import { companyIdInView } from '../company/companyInView';
import { type OrganizationUser, OrganizationUsersStore } from './data';

declare module '@/core/resources' {
  interface ListResources {
    ORGANIZATION_USERS: OrganizationUser;
  }
}

/** The hosts of the company in view, as a table reads a list. */
class ListedUsers extends Emitter<StoreEvents> {
  constructor() {
    super();
    OrganizationUsersStore.on('CHANGE', () => this.emit('CHANGE'));
  }
  getResourceName = () => 'ORGANIZATION_USERS' as const;
  /**
   * Looks the company up on each call, with 0 when none is in view.
   */
  all = () => OrganizationUsersStore.allForOrganization(companyIdInView() ?? 0);
  getCount = () => OrganizationUsersStore.getCount();
}

export const ListedUsersStore = new ListedUsers();
