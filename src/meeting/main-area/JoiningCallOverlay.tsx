/*
 * Draws a status line with a spinner and a cancel button while the call's audio connects. A single
 * timer, started on mounting, switches the wording after ten seconds and, where dial-in
 * instructions are enabled, adds a button that leads to the conference details instead. Both
 * buttons end the attempt through the same function.
 */
import { useEffect, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { MediaConfigActions, PhoneActions } from '@/media';
import { InCallModalActions } from '@/meeting/state';
import { Button } from '@/ui/button/Button';
import { IconButton } from '@/ui/button/IconButton';
import { Loading } from '@/ui/loading/Loading';
import { Text, useMessage } from '@/ui/text';

const LONG_MS = 10_000;

/** The viewer's audio is on its way; whoever doesn't want to wait for it needn't. */
export function JoiningCallOverlay() {
  const say = useMessage();
  const [isLong, setLong] = useState(false);
  const hasPhones = useStore(Features, () => Features.enabled('FEATURE_FLAG_DIAL_IN_INSTRUCTIONS'));
  // The empty dependency list counts from mounting, so a re-render doesn't start the wait anew;
  // the cleanup drops the timer if the overlay goes earlier.
  useEffect(() => {
    const timer = setTimeout(() => setLong(true), LONG_MS);
    return () => clearTimeout(timer);
  }, []);
  const cancel = () => {
    MediaConfigActions.hangUp();
    PhoneActions.phoneCallCancelled();
  };
  return (
    <div className="joining-call" role="status">
      <Loading id={isLong ? 'joinCallConnectingDelay' : 'joinCallConnecting'} size="small" wrapper={false} />
      <Text id={isLong ? 'joining_call.connecting_delay' : 'joining_call.connecting'} />
      {isLong && hasPhones && (
        <Button
          look="tertiary"
          size="small"
          icon="phone"
          onClick={() => {
            // The attempt is ended first, so it doesn't go on behind the details.
            cancel();
            InCallModalActions.showConferenceDetails();
          }}
        >
          <Text id="joining_call.join_by_phone" />
        </Button>
      )}
      <IconButton icon="remove" size="small" label={say('buttons.cancel')} onClick={cancel} />
    </div>
  );
}
