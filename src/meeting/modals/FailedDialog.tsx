import { useEffect } from 'react';
import { InCallModalActions } from '@/meeting/state';
import { useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';

/** In place of a dialog whose code didn't come, because the network is away, say. It tells so and closes. */
export function FailedDialog() {
  const say = useMessage();
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each opening
  useEffect(() => {
    Toasts.error(say('errors.generic_error'));
    // whichever of them it is: this closes what is open
    InCallModalActions.hideSelectDevices();
  }, []);
  return null;
}
