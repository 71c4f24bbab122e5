import type { AnyStore } from '../data/storeEvents';
import { Text } from '../text';
import { AlertModal, type AlertModalProps } from './AlertModal';

type Props<S extends AnyStore> = AlertModalProps<S> & { onCancel: () => void; onConfirm: () => void };

/** An alert that wants an answer. */
export function ConfirmAlertModal<S extends AnyStore>({
  cancel = <Text id="buttons.cancel" />,
  confirm = <Text id="buttons.ok" />,
  ...rest
}: Props<S>) {
  return <AlertModal cancel={cancel} confirm={confirm} {...rest} />;
}
