import { type ReactNode, useState } from 'react';
import type { Failure, Outcome } from '@/core/requests';
import { Alert } from '../alert/Alert';
import { ConfirmModal, ModalActions } from '../modal';
import { Text } from '../text';
import { FormError } from './FormError';

type Props = Pick<Parameters<typeof ConfirmModal>[0], 'title' | 'confirm' | 'confirmLoading'> & {
  /** Nothing comes back where the same request is under way already. */
  onDelete: () => Promise<Outcome | undefined>;
  /** The dialog is closed by then. */
  onDeleted?: () => void;
  /** What people read when it fails, where the request's own reason doesn't say it. */
  explain?: (reason: Failure) => ReactNode;
  /** Who or what it is about. */
  children: ReactNode;
};

/** Asks before somebody or something is deleted, and stays where it says why that didn't work. */
export function DeletionModal({ onDelete, onDeleted, explain, children, ...question }: Props) {
  const [isDeleting, setDeleting] = useState(false);
  const [reason, setReason] = useState<Failure>();
  async function remove() {
    const close = ModalActions.closer();
    setDeleting(true);
    setReason(undefined);
    const outcome = await onDelete();
    setDeleting(false);
    // Something else of its kind is still being deleted: this one can be asked for again.
    if (!outcome) return;
    if (outcome.error !== undefined) return setReason(outcome.error || 'errors.generic_error');
    close();
    onDeleted?.();
  }
  return (
    <ConfirmModal
      size="xsmall"
      confirmType="error"
      cancel={<Text id="buttons.cancel" />}
      loading={isDeleting}
      onConfirm={() => void remove()}
      onCancel={() => ModalActions.hide()}
      {...question}
    >
      <div className="stack stack--tight">
        <div>{children}</div>
        <Alert
          open={reason !== undefined}
          type="error"
          message={reason && (explain?.(reason) ?? <FormError error={reason} />)}
        />
      </div>
    </ConfirmModal>
  );
}
