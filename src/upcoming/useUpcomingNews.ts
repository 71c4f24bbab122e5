/*
 * Binds the subscription to the account's token: a new token ends the old subscription before the
 * next begins, and guests or people without a token get none.
 */
import { useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import { Account } from '@/session/account';
import { UpcomingConferenceActions } from './UpcomingConferenceActions';

/** While somebody is signed in: hears when their meetings change. */
export function useUpcomingNews(): void {
  const token = useStore(Account, () => (Account.isGuest() ? undefined : Account.get('token')));
  useEffect(() => {
    if (!token) return undefined;
    UpcomingConferenceActions.subscribe(token);
    return UpcomingConferenceActions.unsubscribe;
  }, [token]);
}
