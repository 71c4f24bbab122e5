import { useEffect, useRef } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { useStore } from '@/core/dispatcher';
import { Account } from '@/session/account';
import { DashboardActions } from '../state';

/**
 * New administrators come in by "?intro=true". Once in the page's life they are told where their console is; the word
 * leaves the address, so that a reload doesn't tell it again.
 */
export function useIntroduction(): void {
  const isAdmin = useStore(Account, () => !Account.isGuest() && Account.isAdmin());
  const { pathname, search } = useLocation();
  const navigate = useNavigate();
  const isDone = useRef(false);
  useEffect(() => {
    if (!isAdmin || isDone.current || new URLSearchParams(search).get('intro') !== 'true') return;
    isDone.current = true;
    void navigate(pathname, { replace: true });
    DashboardActions.showAdminHint();
  }, [isAdmin, pathname, search, navigate]);
}
