import { useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import { Account, AccountActions } from '@/session/account';
import { UserPresenceChannel } from './UserPresenceChannel';

const PING_MS = 60_000;

/**
 * While an account is signed in: tells the service that its owner is present, and hears when the account is
 * changed elsewhere. Draws nothing.
 */
export function UserPresencePinger() {
  const token = useStore(Account, () => (Account.isGuest() ? undefined : Account.get('token')));
  useEffect(() => {
    if (!token) return undefined;
    UserPresenceChannel.subscribe({ account_token: token });
    AccountActions.subscribe(token);
    const ping = () => UserPresenceChannel.perform('ping', {}, { within: PING_MS });
    const timer = setInterval(ping, PING_MS);
    return () => {
      clearInterval(timer);
      UserPresenceChannel.unsubscribe();
      AccountActions.unsubscribe();
    };
  }, [token]);
  return null;
}
