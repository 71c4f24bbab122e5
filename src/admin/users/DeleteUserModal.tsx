import { useState } from 'react';
import type { Failure } from '@/core/requests';
import { Alert } from '@/ui/alert/Alert';
import { FormError } from '@/ui/form/FormError';
import { ConfirmModal, ModalActions } from '@/ui/modal';
import { Text } from '@/ui/text';
import { UserActions } from './data';

type Props = { organizationId: number; userId: number; name: string; onDeleted: () => void };

/** Asks before a host is deleted, and stays where it says why that didn't work. */
export function DeleteUserModal({ organizationId, userId, name, onDeleted }: Props) {
  const [isDeleting, setDeleting] = useState(false);
  const [error, setError] = useState<Failure>();
  async function remove() {
    const close = ModalActions.closer();
    setDeleting(true);
    setError(undefined);
    const outcome = await UserActions.delete(organizationId, userId);
    setDeleting(false);
    if (outcome.error) return setError(outcome.error);
    close();
    onDeleted();
  }
  return (
    <ConfirmModal
      size="xsmall"
      title={<Text id="users.confirm_delete.title" />}
      confirm={<Text id="users.confirm_delete.delete" />}
      confirmLoading={<Text id="users.confirm_delete.deleting" />}
      confirmType="error"
      cancel={<Text id="buttons.cancel" />}
      loading={isDeleting}
      onConfirm={() => void remove()}
      onCancel={() => ModalActions.hide()}
    >
      <p className="strong fs-exclude">{name}</p>
      <Text id="users.confirm_delete.description" />
      <Alert
        open={error !== undefined}
        type="error"
        message={
          typeof error === 'object' && 'message' in error ? (
            <FormError error={error} />
          ) : (
            <Text id="users.confirm_delete.error" />
          )
        }
      />
    </ConfirmModal>
  );
}
