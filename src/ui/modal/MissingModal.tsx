import { useEffect } from 'react';
import { Text } from '../text';
import { ModalActions } from './ModalActions';

async function tell(): Promise<void> {
  const { Toasts } = await import('../toast');
  Toasts.error(<Text id="errors.generic_error" />, { toastId: 'missing-modal' });
}

/** In place of a dialog whose code didn't come: the page goes on, and a call with it. The next press asks again. */
export function MissingModal() {
  useEffect(() => {
    ModalActions.hide();
    // without a connection that may be missing too
    tell().catch(() => undefined);
  }, []);
  return null;
}
