import { useEffect } from 'react';
import { ShowAPI } from './ShowAPI';

/** Hears of changes to the account's shows while it is mounted. */
export function ShowUpdatesSubscriber({ token }: { token: string | undefined }) {
  useEffect(() => {
    if (!token) return undefined;
    ShowAPI.subscribe(token);
    return ShowAPI.unsubscribe;
  }, [token]);
  return null;
}
