import { useLocation } from 'react-router';
import { useStore } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { Account } from '@/session/account';
import { type OrganizationRecord, OrganizationsStore } from '@/session/organization';
import { isCompanyArea } from '../frame/isMenuPage';

/**
 * The company that the console is looking at, for whatever is asked of the service: an administrator's own one, or the
 * one that a reseller's administrator has opened. None on the pages about all companies.
 */
export function companyIdInView(): number | undefined {
  const own = Account.organizationID();
  if (!Account.isResellerAdmin()) return own;
  const named = RequestHelper.getQueryStringValue('company') ?? '';
  if (/^\d+$/.test(named)) return Number(named);
  return isCompanyArea(RequestHelper.history.location.pathname) ? own : undefined;
}

/** The record of the company in view, which is there on all pages of the company area. */
function companyInView(): OrganizationRecord | undefined {
  const id = companyIdInView();
  return id === undefined ? undefined : OrganizationsStore.find(id);
}

/** The same for screens: they are drawn again when the company changes, or another one is opened. */
export function useCompanyInView(): OrganizationRecord | undefined {
  useLocation();
  return useStore(OrganizationsStore, companyInView);
}
