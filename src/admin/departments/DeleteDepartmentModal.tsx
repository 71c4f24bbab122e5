/*
 * Sends the deletion of one department to the shared slice store and hands the outcome to the
 * dialog, which has its own text for a department that can't be deleted.
 */
import { sliceStore } from '@/core/slices';
import { DeletionModal } from '@/ui/form/DeletionModal';
import { Text } from '@/ui/text';
import { type Department, departments } from './departments';

/** Asks before a department is deleted, and says why one can't be. */
export function DeleteDepartmentModal({ id, label }: Department) {
  const values = { department: label };
  async function remove() {
    const outcome = await sliceStore.dispatch(departments.delete({ id }));
    // Clears the slice's record of the request after a truthy outcome, so the next deletion
    // doesn't find it there.
    if (outcome) sliceStore.dispatch(departments.clearRequest('delete'));
    return outcome;
  }
  return (
    <DeletionModal
      title={<Text id="department.remove.title" />}
      confirm={<Text id="buttons.confirm" />}
      onDelete={remove}
      explain={() => <Text id="department.remove.no.description" values={values} />}
    >
      <p>
        <Text id="department.remove.description" values={values} />
      </p>
    </DeletionModal>
  );
}
