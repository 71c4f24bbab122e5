import { useState } from 'react';
import { sliceStore } from '@/core/slices';
import { Alert } from '@/ui/alert/Alert';
import { ConfirmModal, ModalActions } from '@/ui/modal';
import { Text } from '@/ui/text';
import { type Department, departments } from './departments';

/** Asks before a department is deleted, and says why one can't be. */
export function DeleteDepartmentModal({ id, label }: Department) {
  const [isDeleting, setDeleting] = useState(false);
  const [isRefused, setRefused] = useState(false);
  const values = { department: label };
  async function remove() {
    const close = ModalActions.closer();
    setDeleting(true);
    const outcome = await sliceStore.dispatch(departments.delete({ id }));
    if (!outcome) return;
    setDeleting(false);
    sliceStore.dispatch(departments.clearRequest('delete'));
    if (outcome.error) setRefused(true);
    else close();
  }
  return (
    <ConfirmModal
      size="xsmall"
      title={<Text id="department.remove.title" />}
      confirm={<Text id="buttons.confirm" />}
      confirmType="error"
      cancel={<Text id="buttons.cancel" />}
      loading={isDeleting}
      onConfirm={() => void remove()}
      onCancel={() => ModalActions.hide()}
    >
      <p>
        <Text id="department.remove.description" values={values} />
      </p>
      <Alert
        open={isRefused}
        type="error"
        message={<Text id="department.remove.no.description" values={values} />}
      />
    </ConfirmModal>
  );
}
