import { useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import { Account } from '@/session/account';
import { SharedActivity } from './SharedActivity';

/** For accounts that are signed out when idle: notes what their owner does, on every page. Draws nothing. */
export function ActivityWatch(): null {
  const isWatched = useStore(Account, () => !Account.isGuest() && Boolean(Account.logoutOnInactive()));
  useEffect(() => {
    if (!isWatched) return undefined;
    if (!SharedActivity.owesSignOut()) SharedActivity.begin();
    return SharedActivity.watch();
  }, [isWatched]);
  return null;
}
