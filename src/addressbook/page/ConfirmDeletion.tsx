/*
 * Fills the shared deletion dialog with the texts for a contact or a group, and after a deletion
 * shows a toast before it tells the caller.
 */
import type { Outcome } from '@/core/requests';
import { DeletionModal } from '@/ui/form/DeletionModal';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';

type Props = {
  /**
   * The beginning of the message ids: 'delete_group_modal' gives 'delete_group_modal.title',
   * '.confirm', '.deleted' and so on, so a new kind needs the same set of texts.
   */
  texts: 'delete_contact_modal' | 'delete_group_modal';
  /** Who or what it is about. */
  values: Readonly<Record<string, string>>;
  onConfirm: () => Promise<Outcome>;
  onDone: () => void;
};

/** Asks before a contact or a group is deleted. */
export const ConfirmDeletion = ({ texts, values, onConfirm, onDone }: Props) => (
  <DeletionModal
    title={<Text id={`${texts}.title`} />}
    confirm={<Text id={`${texts}.confirm`} />}
    confirmLoading={<Text id={`${texts}.confirm_loading`} />}
    onDelete={onConfirm}
    onDeleted={() => {
      Toasts.success(<Text id={`${texts}.deleted`} />);
      onDone();
    }}
  >
    <p className="fs-exclude">
      <Text id={`${texts}.description`} values={values} />
    </p>
  </DeletionModal>
);
