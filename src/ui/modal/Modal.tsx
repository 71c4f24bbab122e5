import { type ReactNode, useEffect, useId, useMemo, useRef } from 'react';
import { Dialog } from 'react-aria-components/Dialog';
import { ModalOverlay, Modal as ModalWindow } from 'react-aria-components/Modal';
import { classes } from '../classes';
import { firstField } from '../firstField';
import { CloseModalButton } from './CloseModalButton';
import { ModalIds } from './ModalIds';
import './modal.css';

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

/** Puts the cursor into the first field: who opens a form wants to fill it in. */
function FirstField() {
  const place = useRef<HTMLSpanElement>(null);
  useEffect(() => {
    const wrapper = place.current?.parentElement;
    if (wrapper && !wrapper.contains(wrapper.ownerDocument.activeElement))
      firstField(wrapper)?.focus({ preventScroll: true });
  }, []);
  return <span ref={place} hidden />;
}

/**
 * The frame of every dialog. The focus stays inside and goes back to where it was; the page behind stands still.
 * Shown through `ModalActions.show(<Modal>…</Modal>)`, or drawn by the screen that owns it.
 */
export function Modal({
  size = 'medium',
  onClose,
  onUnmount,
  role = 'dialog',
  className,
  children,
  ...rest
}: ModalProps) {
  const id = useId();
  const ids = useMemo(() => ({ title: `${id}-title`, body: `${id}-body` }), [id]);
  const unmounted = useRef(onUnmount);
  unmounted.current = onUnmount;
  useEffect(() => () => unmounted.current?.(), []);

  return (
    <ModalOverlay
      isOpen
      isKeyboardDismissDisabled={!onClose}
      onOpenChange={(open) => open || onClose?.()}
      className={classes('modal', 'active', `modal--${size}`, className)}
    >
      <ModalWindow className="modal__frame">
        <Dialog
          role={role}
          className="modal__window"
          aria-labelledby={rest['aria-label'] ? undefined : ids.title}
          aria-describedby={ids.body}
          {...rest}
        >
          <ModalIds value={ids}>
            {onClose && <CloseModalButton onClose={onClose} />}
            <div className="modal__wrapper">
              {children}
              <FirstField />
            </div>
          </ModalIds>
        </Dialog>
      </ModalWindow>
    </ModalOverlay>
  );
}
