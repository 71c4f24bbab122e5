import type { MessageId } from '@/locales';
import { Account, AccountActions } from '@/session/account';
import { Button } from '@/ui/button/Button';
import { ConfirmModal, ModalActions } from '@/ui/modal';
import { Text } from '@/ui/text';
import { SettingsForm } from '../SettingsForm';
import { useAccountSaveAlert } from '../useAccountSaveAlert';

type Words = {
  description: MessageId;
  button: MessageId;
  title: MessageId;
  question: MessageId;
};

/** Says what is lost, asks once more, and leaves the service. */
function LeavePanel({ description, button, title, question }: Words) {
  const { setNotice, ...saving } = useAccountSaveAlert(Account, title);
  const leave = () => {
    ModalActions.hide();
    void saving.save(AccountActions.deleteAccount);
  };
  const ask = () =>
    ModalActions.show(
      <ConfirmModal
        role="alertdialog"
        title={<Text id={title} />}
        cancel={<Text id="buttons.cancel" />}
        onCancel={() => ModalActions.hide()}
        confirm={<Text id={button} />}
        confirmType="error"
        onConfirm={leave}
      >
        <Text id={question} />
      </ConfirmModal>,
    );
  // Whoever has left sees the first page next; there is nobody to tell about it here.
  const notice = saving.notice?.type === 'success' ? undefined : saving.notice;
  return (
    <SettingsForm
      saving={{ ...saving, notice, setNotice }}
      actions={
        <Button look="error" disabled={saving.isSaving} onClick={ask}>
          <Text id={button} />
        </Button>
      }
    >
      <p className="quiet">
        <Text id={description} />
      </p>
    </SettingsForm>
  );
}

export const DeleteAccountSettings = () => (
  <LeavePanel
    description="settings.delete_account.description"
    button="settings.delete_account.delete_account_button"
    title="settings.delete_account.confirm_modal.title"
    question="settings.delete_account.confirm_modal.message"
  />
);

/** For accounts that came over from the older edition. */
export const LeaveBetaSettings = () => (
  <LeavePanel
    description="settings.leave_beta.warning"
    button="settings.leave_beta.opt_out"
    title="settings.leave_beta.title"
    question="settings.leave_beta.confirmation"
  />
);
