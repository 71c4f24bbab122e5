import { useEffect, useRef } from 'react';
import { useLocation } from 'react-router';
import { useStore } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { Account } from '@/session/account';
import { late } from '@/ui/loading/late';
import { ModalActions } from '@/ui/modal';
import { DashboardActions } from '../../session/dashboard';

const OrganizationSetupWizard = late(
  async () => (await import('@/admin/introduction')).OrganizationSetupWizard,
);

/** The word leaves the address, so that a reload doesn't begin again; then people are told where all of it can be changed. */
function end(): void {
  RequestHelper.navigationReplace(RequestHelper.history.location.pathname);
  ModalActions.hide();
  DashboardActions.showAdminHint();
}

/** New administrators come in by "?intro=true". Once in the page's life they are led through their company's first steps. */
export function useIntroduction(): void {
  const isAdmin = useStore(Account, () => !Account.isGuest() && Account.isAdmin());
  const { search } = useLocation();
  const isDone = useRef(false);
  useEffect(() => {
    if (!isAdmin || isDone.current || new URLSearchParams(search).get('intro') !== 'true') return;
    isDone.current = true;
    ModalActions.show(<OrganizationSetupWizard onClose={end} />);
  }, [isAdmin, search]);
}
