/*
 * Wraps an asynchronous act in a confirmation dialog. Confirming marks the dialog as loading,
 * waits for the act's outcome, shows one of two toasts according to its error and then closes.
 * Going back hides the dialog without calling the act.
 */
import { type ReactNode, useState } from 'react';
import type { Outcome } from '@/core/requests';
import type { MessageId } from '@/locales';
import type { ButtonType } from '@/ui/button/Button';
import { ConfirmModal, ModalActions } from '@/ui/modal';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';

type Props = {
  title: ReactNode;
  confirm: ReactNode;
  confirmLoading?: ReactNode;
  confirmType?: ButtonType;
  act: () => Promise<Outcome<unknown>>;
  success: MessageId;
  failed: MessageId;
  children: ReactNode;
};

/** Asks, does it, and says what came of it. */
export function ActModal({
  title,
  confirm,
  confirmLoading,
  confirmType = 'error',
  act,
  success,
  failed,
  children,
}: Props) {
  const say = useMessage();
  const [isBusy, setBusy] = useState(false);
  const confirmed = async () => {
    const close = ModalActions.closer();
    setBusy(true);
    // The outcome has to arrive as a value even on failure: a rejected promise would skip both the
    // toast and close(), and the dialog would stay in its loading state.
    const { error } = await act();
    if (error) Toasts.error(say(failed));
    else Toasts.success(say(success));
    close();
  };
  return (
    <ConfirmModal
      size="small"
      title={title}
      cancel={<Text id="buttons.back" />}
      onCancel={() => ModalActions.hide()}
      confirm={confirm}
      confirmLoading={confirmLoading ?? confirm}
      confirmType={confirmType}
      loading={isBusy}
      onConfirm={() => void confirmed()}
    >
      {children}
    </ConfirmModal>
  );
}
