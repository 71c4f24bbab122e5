import type { MouseEvent, ReactNode } from 'react';
import { Button, type ButtonType, buttonClasses } from '../button/Button';
import { LoadingButton, type WatchedRequest } from '../button/LoadingButton';
import type { AnyStore } from '../data/storeEvents';
import { Modal, type ModalProps } from './Modal';
import { ModalBody, ModalFooter, ModalHeader, ModalTitle, type ToolbarStyle } from './ModalParts';

export type ConfirmModalProps<S extends AnyStore> = WatchedRequest<S> &
  Pick<ModalProps, 'size' | 'className' | 'onUnmount' | 'role' | 'aria-label'> & {
    title?: ReactNode;
    cancel?: ReactNode;
    /** Called by "Cancel", Escape and the close button. */
    onCancel?: () => void;
    confirm?: ReactNode;
    onConfirm?: () => void;
    confirmType?: ButtonType;
    cancelType?: ButtonType;
    disabledConfirm?: boolean;
    loading?: boolean;
    confirmLoading?: ReactNode;
    toolbarStyle?: ToolbarStyle;
    children?: ReactNode;
  };

/** Asks before something is done. */
export function ConfirmModal<S extends AnyStore>({
  title,
  cancel,
  onCancel,
  confirm,
  onConfirm,
  confirmType = 'primary',
  cancelType = 'tertiary',
  disabledConfirm = false,
  loading,
  confirmLoading,
  storeToWatch,
  loadingEvent,
  loadingDoneEvent,
  toolbarStyle,
  children,
  ...modal
}: ConfirmModalProps<S>) {
  const canCancel = Boolean(cancel && onCancel);
  const press = (event: MouseEvent) => {
    event.preventDefault();
    event.stopPropagation();
    onConfirm?.();
  };
  return (
    <Modal onClose={onCancel} {...modal}>
      {title && (
        <ModalHeader>
          <ModalTitle>{title}</ModalTitle>
        </ModalHeader>
      )}
      <ModalBody>{children}</ModalBody>
      {(canCancel || confirm) && (
        <ModalFooter toolbarStyle={toolbarStyle}>
          {canCancel && (
            <Button look={cancelType} onClick={() => onCancel?.()}>
              {cancel}
            </Button>
          )}
          {confirm && (
            <LoadingButton
              type="button"
              className={buttonClasses({ look: confirmType })}
              text={confirm}
              loadingText={confirmLoading}
              loading={loading}
              disabled={disabledConfirm}
              storeToWatch={storeToWatch}
              loadingEvent={loadingEvent}
              loadingDoneEvent={loadingDoneEvent}
              onClick={press}
            />
          )}
        </ModalFooter>
      )}
    </Modal>
  );
}
