import type { OrganizationRecord } from '@/session/organization';
import { useOrganization, useSite } from '@/ui/contexts';

/** The company whose page this is; nothing where people haven't said yet which one they mean. */
export function useChosenCompany(): OrganizationRecord | undefined {
  const organization = useOrganization();
  const { has_organizations } = useSite();
  return has_organizations && !organization.subdomain ? undefined : organization;
}
