import { useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { Account, followAccount } from '@/session/account';
import { Session } from '@/session/session';
import { UserPresenceChannel } from './UserPresenceChannel';

const PING_MS = 60_000;
/** How long the page may be untouched before the person counts as away. */
const AWAY_MS = 10 * 60_000;
const TOUCHES = ['pointermove', 'pointerdown', 'keydown', 'wheel', 'focus'] as const;

/** Tells the service each minute whether somebody is in front of the page, and at once when they come back. */
function tellPresence(): () => void {
  let touched = Date.now();
  let isAway = false;
  const tell = () => {
    // In a meeting people listen.
    isAway = Date.now() - touched >= AWAY_MS && !RequestHelper.isInMeeting();
    UserPresenceChannel.perform(isAway ? 'away' : 'ping', {}, { within: PING_MS });
  };
  const touch = () => {
    touched = Date.now();
    if (isAway) tell();
  };
  const timer = setInterval(tell, PING_MS);
  for (const name of TOUCHES) window.addEventListener(name, touch, { capture: true, passive: true });
  return () => {
    clearInterval(timer);
    for (const name of TOUCHES) window.removeEventListener(name, touch, { capture: true });
  };
}

/**
 * While an account is signed in: tells the service that its owner is present, and hears when the account is
 * changed elsewhere. Draws nothing.
 */
export function UserPresencePinger() {
  const token = useStore(Account, () => (Account.isGuest() ? undefined : Account.get('token')));
  // An administrator who looks through the account isn't its owner: nobody should think that they could be reached.
  const isOwner = useStore(Session, () => !(Session.loaded() && Session.get('administrator')));
  useEffect(() => (token ? followAccount(token) : undefined), [token]);
  useEffect(() => {
    if (!token || !isOwner) return undefined;
    UserPresenceChannel.subscribe({ account_token: token });
    const stop = tellPresence();
    return () => {
      stop();
      UserPresenceChannel.unsubscribe();
    };
  }, [token, isOwner]);
  return null;
}
