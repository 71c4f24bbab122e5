import { Account } from '@/session/account';
import { Organization, OrganizationServerActions } from '@/session/organization';
import type { ConferenceCallRecord } from './ConferenceCallRecord';

/**
 * Guests see the sign and the colours of the company that they meet, also where the meeting's link leads to the brand's own
 * address. People with an account stay in their own company.
 */
export function showCompanyOf({ company }: Pick<ConferenceCallRecord, 'company'>): void {
  if (company && Account.isGuest() && Organization.loaded() && Organization.get('id') !== company.id)
    OrganizationServerActions.updateOrganization({ ...Organization.get(), ...company });
}
