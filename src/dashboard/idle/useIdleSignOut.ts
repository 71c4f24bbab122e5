import { useEffect, useState } from 'react';
import { Account, AccountActions, AccountServerActions } from '@/session/account';
import { GRACE_MS, IDLE_MS, SharedActivity } from '@/session/activity';

type Phase = 'active' | 'warning' | 'over';

const AGAIN_MS = 5000;

function phaseOf(idle: number): Phase {
  if (SharedActivity.owesSignOut() || idle >= IDLE_MS + GRACE_MS) return 'over';
  return idle >= IDLE_MS ? 'warning' : 'active';
}

/**
 * Signs out. When the service doesn't hear of it, the client forgets the account all the same and tries again:
 * after the reload that follows, and then every few seconds.
 */
async function endSession(isThere: () => boolean): Promise<void> {
  const wasOwed = SharedActivity.owesSignOut();
  SharedActivity.oweSignOut();
  let hasFailed = false;
  const stop = Account.listen('ERROR', () => {
    hasFailed = true;
  });
  await AccountActions.signOut();
  stop();
  if (!hasFailed) SharedActivity.signOutDone();
  else if (!wasOwed) AccountServerActions.signOut();
  else setTimeout(() => isThere() && void endSession(isThere), AGAIN_MS);
}

/** Follows how long the page has been idle: "warning" first, then the account is signed out. */
export function useIdleSignOut(isWatched: boolean): Phase {
  const [phase, setPhase] = useState<Phase>('active');
  useEffect(() => {
    if (!isWatched) return undefined;
    SharedActivity.open();
    let timer: ReturnType<typeof setTimeout> | undefined;
    const look = () => {
      clearTimeout(timer);
      const idle = SharedActivity.idleFor();
      const next = phaseOf(idle);
      setPhase(next);
      if (next === 'over') return;
      timer = setTimeout(look, IDLE_MS + (next === 'warning' ? GRACE_MS : 0) - idle);
    };
    look();
    const stop = SharedActivity.listen('CHANGE', look);
    document.addEventListener('visibilitychange', look);
    return () => {
      clearTimeout(timer);
      stop();
      document.removeEventListener('visibilitychange', look);
      setPhase('active');
    };
  }, [isWatched]);

  const isOver = phase === 'over';
  useEffect(() => {
    if (!isOver) return undefined;
    let isThere = true;
    void endSession(() => isThere);
    return () => {
      isThere = false;
    };
  }, [isOver]);
  return phase;
}
