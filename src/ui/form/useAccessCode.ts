import { useEffect, useRef, useState } from 'react';
import { type Failure, RequestHelper } from '@/core/requests';
import { sanitizePin } from '@/core/validation';
import { AccountActions } from '@/session/account';

/**
 * Leads into the meeting of an access code, once the service knows it: `enter(typed)`, or `enter(typed, go)` to go
 * there in a way of one's own. The code that was checked counts: the field may hold another one when the answer comes.
 */
export function useAccessCode(onFault: (error: Failure) => void) {
  const [isChecking, setChecking] = useState(false);
  const isShown = useRef(false);
  useEffect(() => {
    isShown.current = true;
    return () => {
      isShown.current = false;
    };
  }, []);

  async function enter(typed: string, go: (code: string) => void = (code) => RequestHelper.goToCall(code)) {
    if (isChecking) return;
    const code = sanitizePin(typed);
    setChecking(true);
    const { error } = await AccountActions.verifyPin(code);
    setChecking(false);
    // Who has left the form doesn't want to go there any more.
    if (!isShown.current) return;
    if (error === undefined) go(code);
    else onFault(error);
  }
  return { enter, isChecking };
}
