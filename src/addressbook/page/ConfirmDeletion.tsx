import type { Outcome } from '@/core/requests';
import { Alert } from '@/ui/alert/Alert';
import { FormError } from '@/ui/form/FormError';
import { useSaving } from '@/ui/form/useSaving';
import { ConfirmModal, ModalActions } from '@/ui/modal';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';

type Props = {
  texts: 'delete_contact_modal' | 'delete_group_modal';
  /** Who or what it is about. */
  values: Readonly<Record<string, string>>;
  onConfirm: () => Promise<Outcome>;
  onDone: () => void;
};

/** Asks before somebody or something is deleted, and stays when that fails. */
export function ConfirmDeletion({ texts, values, onConfirm, onDone }: Props) {
  const { notice, isSaving, save } = useSaving();
  const confirm = async () => {
    const close = ModalActions.closer();
    if (!(await save(onConfirm))) return;
    close();
    Toasts.success(<Text id={`${texts}.deleted`} />);
    onDone();
  };
  return (
    <ConfirmModal
      size="xsmall"
      title={<Text id={`${texts}.title`} />}
      cancel={<Text id="buttons.cancel" />}
      onCancel={() => ModalActions.hide()}
      confirm={<Text id={`${texts}.confirm`} />}
      confirmLoading={<Text id={`${texts}.confirm_loading`} />}
      confirmType="error"
      loading={isSaving}
      onConfirm={() => void confirm()}
    >
      <Alert
        open={notice !== undefined}
        type="error"
        message={notice && <FormError error={notice.content} />}
      />
      <p className="fs-exclude">
        <Text id={`${texts}.description`} values={values} />
      </p>
    </ConfirmModal>
  );
}
