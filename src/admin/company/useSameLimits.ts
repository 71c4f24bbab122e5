import { BillingAccountActions, BillingAccountStore } from '@/billing/accounts';
import { useStore } from '@/core/dispatcher';
import { OrganizationsActions, OrganizationsStore } from '@/session/organization';

/**
 * How many hosts a company may have, and whether that is locked, stands in its own record and in that of its bills. What
 * one page has changed, the others must know: a form with the old lock would save it again.
 */
export function useSameLimits(company: number | undefined): void {
  useStore(BillingAccountStore, null, {
    event: 'UPDATE',
    onEvent: () => company !== undefined && void OrganizationsActions.show(company),
  });
  useStore(OrganizationsStore, null, {
    event: 'UPDATE',
    onEvent: () => company !== undefined && void BillingAccountActions.index({ organization_id: company }),
  });
}
