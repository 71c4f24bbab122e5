/*
 * Wraps the shared deletion dialog with the wording for a host, the request that deletes one and
 * the way a failure is told. A failure that carries a message is shown through FormError, while a
 * plain string gets one general text.
 */
import { DeletionModal } from '@/ui/form/DeletionModal';
import { FormError } from '@/ui/form/FormError';
import { Text } from '@/ui/text';
import { UserActions } from './data';

/**
 * `userId` takes the host's `account_credentials_id`, as UserRowActions passes it, not the
 * account's `id`.
 */
type Props = { organizationId: number; userId: number; name: string; onDeleted: () => void };

/** Asks before a host is deleted. */
export const DeleteUserModal = ({ organizationId, userId, name, onDeleted }: Props) => (
  <DeletionModal
    title={<Text id="users.confirm_delete.title" />}
    confirm={<Text id="users.confirm_delete.delete" />}
    confirmLoading={<Text id="users.confirm_delete.deleting" />}
    onDelete={() => UserActions.delete(organizationId, userId)}
    onDeleted={onDeleted}
    explain={(reason) =>
      typeof reason === 'object' && 'message' in reason ? (
        <FormError error={reason} />
      ) : (
        <Text id="users.confirm_delete.error" />
      )
    }
  >
    <p className="strong fs-exclude">{name}</p>
    <p>
      <Text id="users.confirm_delete.description" />
    </p>
    <p className="quiet">
      <Text id="users.confirm_delete.what_stays" />
    </p>
  </DeletionModal>
);
