import type { MessageId } from '@/locales';
import { Account, AccountActions } from '@/session/account';
import { Button } from '@/ui/button/Button';
import { Text } from '@/ui/text';
import { askFirst } from '../askFirst';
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
  const saving = useAccountSaveAlert(Account, undefined);
  const leave = async () => {
    const isSure = await askFirst({
      title: <Text id={title} />,
      cancel: <Text id="buttons.cancel" />,
      confirm: <Text id={button} />,
      confirmType: 'error',
      children: <Text id={question} />,
    });
    if (isSure) await saving.save(AccountActions.deleteAccount);
  };
  return (
    <SettingsForm
      saving={saving}
      actions={
        <Button look="error" disabled={saving.isSaving} onClick={() => void leave()}>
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
