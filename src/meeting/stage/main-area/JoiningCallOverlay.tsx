/*
 * Shows that the audio is being connected, with a button that gives up on it. A timer started on
 * mount changes the wording once, after ten seconds.
 */
import { useEffect, useState } from 'react';
import { MediaConfigActions, PhoneActions } from '@/media';
import { IconButton } from '@/ui/button/IconButton';
import { Loading } from '@/ui/loading/Loading';
import { Text, useMessage } from '@/ui/text';

const LONG_MS = 10_000;

/** The viewer's audio is on its way; whoever doesn't want to wait for it needn't. */
export function JoiningCallOverlay() {
  const say = useMessage();
  const [isLong, setLong] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setLong(true), LONG_MS);
    // An overlay that goes sooner takes its timer along, so no state is set after it.
    return () => clearTimeout(timer);
  }, []);
  // Nothing is hidden here: the overlay stays until whoever renders it takes it away.
  const cancel = () => {
    MediaConfigActions.hangUp();
    PhoneActions.phoneCallCancelled();
  };
  return (
    <div className="joining-call" role="status">
      <Loading id={isLong ? 'joinCallConnectingDelay' : 'joinCallConnecting'} size="small" wrapper={false} />
      <Text id={isLong ? 'joining_call.connecting_delay' : 'joining_call.connecting'} />
      <IconButton icon="remove" size="small" label={say('buttons.cancel')} onClick={cancel} />
    </div>
  );
}
