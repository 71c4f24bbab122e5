import type { ReactNode } from 'react';
import { dispatch } from '@/core/dispatcher';
import { ModalStore } from './ModalStore';

/** Shows a dialog over the page, in place of the one that may be open, and takes it away again. */
export const ModalActions = {
  show: (modal: ReactNode) => dispatch({ type: 'MODAL_SHOW', modal }),
  hide: () => dispatch({ type: 'MODAL_HIDE' }),
  /**
   * For a dialog that closes once the service has answered: by then another one may stand there, which stays.
   *
   *   const close = ModalActions.closer();
   *   const { error } = await remove();
   *   if (!error) close();
   */
  closer(): () => void {
    const shown = ModalStore.get();
    return () => {
      if (ModalStore.get() === shown) ModalActions.hide();
    };
  },
};
