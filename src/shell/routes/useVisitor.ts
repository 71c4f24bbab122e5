import { useAccount, useOrganization, useSession, useSite } from '@/ui/contexts';

/** What the routes need to know about who is here, and where. */
export function useVisitor() {
  const account = useAccount();
  const owesCode = account.otp_required === true;
  return {
    owesCode,
    isLoggedIn: Object.keys(account).length > 0 && !owesCode,
    hasOrganizations: useSite().has_organizations === true,
    isAtCompany: Boolean(useOrganization().subdomain),
    hasOAuthSession: useSession().oauth === true,
  };
}
