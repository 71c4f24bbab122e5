import { type ComponentType, useEffect, useState } from 'react';
import { sendError } from '@/core/errors';
import { InCallModalActions } from '@/meeting/state';
import { useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';

/**
 * A large dialog, whose code comes when it opens. Where that fails, because the network is away, say, it tells so
 * and closes: the call goes on.
 */
export function LateDialog({ load }: { load: () => Promise<ComponentType> }) {
  const say = useMessage();
  const [Dialog, setDialog] = useState<ComponentType>();
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each opening
  useEffect(() => {
    let isWanted = true;
    load().then(
      (loaded) => isWanted && setDialog(() => loaded),
      (error) => {
        sendError('InCallModals#load', error);
        if (!isWanted) return;
        Toasts.error(say('errors.generic_error'));
        InCallModalActions.hideSelectDevices();
      },
    );
    return () => {
      isWanted = false;
    };
  }, []);
  return Dialog ? <Dialog /> : null;
}
