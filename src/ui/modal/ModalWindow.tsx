import { useEffect, useId, useMemo, useRef, useState } from 'react';
import { Dialog } from 'react-aria-components/Dialog';
import { Modal as Frame, ModalOverlay } from 'react-aria-components/Modal';
import { AboutContext } from '../button/About';
import { classes } from '../classes';
import { firstField } from '../firstField';
import { CloseModalButton } from './CloseModalButton';
import type { ModalProps } from './Modal';
import { ModalIds } from './ModalIds';
import './modal.css';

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

/** What a `Modal` is once its code has come. */
export function ModalWindow({
  size = 'medium',
  onClose,
  onUnmount,
  role = 'dialog',
  className,
  children,
  ...rest
}: ModalProps) {
  const id = useId();
  const [hasBody, setHasBody] = useState(false);
  const ids = useMemo(
    () => ({ title: `${id}-title`, body: `${id}-body`, onBody: () => setHasBody(true) }),
    [id],
  );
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
      <Frame className="modal__frame">
        <Dialog
          role={role}
          className="modal__window"
          aria-labelledby={rest['aria-label'] ? undefined : ids.title}
          aria-describedby={hasBody ? ids.body : undefined}
          {...rest}
        >
          <AboutContext value={undefined}>
            <ModalIds value={ids}>
              {onClose && <CloseModalButton onClose={onClose} />}
              <div className="modal__wrapper">
                {children}
                <FirstField />
              </div>
            </ModalIds>
          </AboutContext>
        </Dialog>
      </Frame>
    </ModalOverlay>
  );
}
