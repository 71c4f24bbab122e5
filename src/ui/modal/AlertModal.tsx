import type { ReactNode } from 'react';
import { classes } from '../classes';
import type { AnyStore } from '../data/storeEvents';
import { Icon, type IconName } from '../icon/Icon';
import { Text } from '../text';
import { ConfirmModal, type ConfirmModalProps } from './ConfirmModal';
import { useModalIds } from './ModalIds';
import { ModalTitle } from './ModalParts';
import './alert-modal.css';

export type AlertModalProps<S extends AnyStore> = Omit<ConfirmModalProps<S>, 'title'> & {
  style?: 'primary' | 'accent' | 'info' | 'success' | 'warning' | 'error';
  icon?: IconName | false;
  title?: ReactNode;
  message?: ReactNode;
  /** An error's number, for whoever asks for help. */
  code?: string | number;
};

/** The message names the dialog where no title does. */
function Words({ isName, children }: { isName: boolean; children: ReactNode }) {
  const ids = useModalIds();
  return (
    <p className="alert-modal__message" id={isName ? ids.title : undefined}>
      {children}
    </p>
  );
}

/** Says something that has to be read before one goes on. */
export function AlertModal<S extends AnyStore>({
  style = 'primary',
  icon = 'warning',
  title,
  message,
  code,
  size = 'xsmall',
  cancel = <Text id="buttons.ok" />,
  className,
  children,
  ...rest
}: AlertModalProps<S>) {
  return (
    <ConfirmModal
      role="alertdialog"
      size={size}
      className={classes('alert-modal', `alert-modal--${style}`, className)}
      toolbarStyle="block"
      cancel={cancel}
      cancelType={rest.confirm ? 'tertiary' : style}
      {...rest}
    >
      {icon && (
        <p className="alert-modal__icon">
          <Icon name={icon} size="large" />
        </p>
      )}
      <div className="alert-modal__body">
        {title && <ModalTitle>{title}</ModalTitle>}
        {message && <Words isName={!title}>{message}</Words>}
        {code !== undefined && (
          <p className="alert-modal__code">
            <Text id="errors.code" values={{ code }} />
          </p>
        )}
        {children}
      </div>
    </ConfirmModal>
  );
}
