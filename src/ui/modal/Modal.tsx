import type { ReactNode } from 'react';
import { late } from '../loading/late';
import { MissingModal } from './MissingModal';

export type ModalSize = 'xsmall' | 'small' | 'medium' | 'large' | 'full';

export type ModalProps = {
  id?: string;
  size?: ModalSize;
  /** With it the dialog has a close button, and Escape closes. */
  onClose?: () => void;
  /** After the dialog has left the screen. */
  onUnmount?: () => void;
  /** "alertdialog" where an answer is needed. */
  role?: 'dialog' | 'alertdialog';
  /** Names a dialog that has no `ModalTitle`. */
  'aria-label'?: string;
  className?: string;
  children?: ReactNode;
};

/**
 * The frame of every dialog. The focus stays inside and goes back to where it was; the page behind stands still.
 * Shown through `ModalActions.show(<Modal>…</Modal>)`, or drawn by the screen that owns it.
 */
export const Modal = late<ModalProps>(async () => (await import('./ModalWindow')).ModalWindow, {
  failed: <MissingModal />,
});
