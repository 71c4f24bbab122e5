/*
 * Offers a way out of the service in two wordings. Both exported panels hand their texts to
 * LeavePanel, which asks for confirmation and then calls the same AccountActions.deleteAccount, so
 * they differ in words and not in effect.
 */
import type { MessageId } from '@/locales';
import { AccountActions } from '@/session/account';
import { Button } from '@/ui/button/Button';
import { askFirst } from '@/ui/form/askFirst';
import { SavingForm } from '@/ui/form/SavingForm';
import { useSaving } from '@/ui/form/useSaving';
import { Text } from '@/ui/text';

/**
 * The button text appears twice, on the panel and on the confirming button of the question.
 */
type Words = {
  description: MessageId;
  button: MessageId;
  title: MessageId;
  question: MessageId;
};

/** Says what is lost, asks once more, and leaves the service. */
function LeavePanel({ description, button, title, question }: Words) {
  // No success message is passed here, unlike in the other account panels.
  const saving = useSaving();
  const leave = async () => {
    // The form gets no onSave, so the button among its actions is what starts this. A "no" ends
    // here and nothing is sent.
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
    <SavingForm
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
    </SavingForm>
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
