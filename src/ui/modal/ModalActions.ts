import type { ReactNode } from 'react';
import { dispatch } from '@/core/dispatcher';

/** Shows a dialog over the page, in place of the one that may be open, and takes it away again. */
export const ModalActions = {
  show: (modal: ReactNode) => dispatch({ type: 'MODAL_SHOW', modal }),
  hide: () => dispatch({ type: 'MODAL_HIDE' }),
};
