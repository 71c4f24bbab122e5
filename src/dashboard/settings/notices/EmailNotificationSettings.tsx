/*
 * Draws a checkbox for each entry of MAILS and keeps the kinds that are switched off as a list. A
 * box is therefore checked when its kind is absent from that list. Saving turns the list into
 * flags in which true means off.
 */
import { EmailKind } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Account, AccountActions } from '@/session/account';
import { Checkbox } from '@/ui/form/Checkbox';
import { SavingForm } from '@/ui/form/SavingForm';
import { useEdited } from '@/ui/form/useEdited';
import { useSaving } from '@/ui/form/useSaving';
import { Text } from '@/ui/text';

const { INVITATIONS, REMINDERS, SUMMARIES, TRANSCRIPTIONS } = EmailKind;
/**
 * The boxes stand in this order. `text` is a prefix: 'settings.email.reminders' becomes the ids
 * ending in '.checkbox' and '.description', and `as const` keeps the literal types for that.
 */
const MAILS = [
  { kind: INVITATIONS, id: 'invitation_email', text: 'settings.email.invitation' },
  { kind: REMINDERS, id: 'reminder_email', text: 'settings.email.reminders' },
  { kind: SUMMARIES, id: 'summary_email', text: 'settings.email.summaries' },
  { kind: TRANSCRIPTIONS, id: 'transcription_email', text: 'settings.email.transcription' },
] as const;

/** The mails about meetings that can be switched off. Invitations always come. */
export function EmailNotificationSettings() {
  const saving = useSaving('settings.email.save_success');
  const [disabled, setDisabled] = useEdited<readonly EmailKind[]>(
    useStore(Account, () => MAILS.map(({ kind }) => kind).filter(Account.isEmailTypeDisabled)),
  );
  // A new list replaces the old one: from [REMINDERS], flipping SUMMARIES gives both, and flipping
  // REMINDERS gives [].
  const flip = (kind: EmailKind) =>
    setDisabled(disabled.includes(kind) ? disabled.filter((one) => one !== kind) : [...disabled, kind]);
  // A false is sent too, so that a mail that was off can come back. INVITATIONS has no flag here,
  // as its box can't be changed.
  const save = () =>
    AccountActions.changeConferenceSettings({
      disabled_email_types: {
        [REMINDERS]: disabled.includes(REMINDERS),
        [SUMMARIES]: disabled.includes(SUMMARIES),
        [TRANSCRIPTIONS]: disabled.includes(TRANSCRIPTIONS),
      },
    });
  return (
    <SavingForm saving={saving} onSave={save}>
      <div className="stack">
        {MAILS.map(({ kind, id, text }) => (
          <Checkbox
            key={kind}
            id={id}
            checked={!disabled.includes(kind)}
            disabled={kind === INVITATIONS}
            onChange={() => flip(kind)}
            note={<Text id={`${text}.description`} />}
          >
            <Text id={`${text}.checkbox`} />
          </Checkbox>
        ))}
      </div>
    </SavingForm>
  );
}
