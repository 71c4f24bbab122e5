/*
 * Shows whose account is open and ends that session through SessionAPI; a failure brings a toast
 * and lets the person try again.
 */
import { useState } from 'react';
import { SessionAPI } from '@/session/session';
import { useAccount, useSession } from '@/ui/contexts';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import './signed-in-as.css';

/** On every page while an administrator looks through somebody's account: who that is, and the way back. */
export function SignedInAsBar() {
  const say = useMessage();
  const { person } = useAccount();
  const { administrator } = useSession();
  const [isLeaving, setLeaving] = useState(false);
  async function end() {
    // The button itself stays enabled, so a further press while the request runs has to be dropped
    // here.
    if (isLeaving) return;
    setLeaving(true);
    const { error } = await SessionAPI.endSignInAs();
    // After a success isLeaving stays true, which keeps the button without effect for as long as
    // the bar remains.
    if (!error) return;
    setLeaving(false);
    Toasts.error(say('errors.generic_error'));
  }
  return (
    <div className="signed-in-as" role="status">
      <span className="fs-exclude">
        <Text id="signed_in_as.message" values={{ name: person?.name ?? '' }} />
      </span>
      <button type="button" className="link" onClick={() => void end()}>
        <Text id="signed_in_as.end" values={{ administrator: administrator ?? '' }} />
      </button>
    </div>
  );
}
