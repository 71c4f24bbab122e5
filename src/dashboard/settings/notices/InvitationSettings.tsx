/*
 * Edits two account settings in one form: the kind of invitation mail, as a pair of radios, and
 * invitations by SMS, as a checkbox. Both start from the account as booleans and go out together
 * in a single call on save. A feature flag decides whether the SMS part is drawn.
 */
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Account, AccountActions } from '@/session/account';
import { Checkbox } from '@/ui/form/Checkbox';
import { Radio } from '@/ui/form/Radio';
import { SavingForm } from '@/ui/form/SavingForm';
import { useEdited } from '@/ui/form/useEdited';
import { useSaving } from '@/ui/form/useSaving';
import { Text } from '@/ui/text';

/** How people hear that they are invited. */
export function InvitationSettings() {
  // The second id is this form's own message for a save that fails.
  const saving = useSaving('settings.invitations.save_success', 'settings.invitations.save_error');
  // The flag hides the fieldset but not the value: without it `isSms` still goes along with the
  // save, so the account's choice isn't dropped when just the mail setting is changed.
  const hasSms = useStore(Features, () => Features.enabled('FEATURE_FLAG_ZRN_SMS_GATEWAY'));
  // One boolean serves both radios, so exactly one of them is checked. An account without a value
  // gives false, which selects the regular mail.
  const [isCalendar, setCalendar] = useEdited(
    useStore(Account, () => Boolean(Account.get('calendar_invites'))),
  );
  // Kept apart from the mail setting: SMS can be on with either kind of mail, so it is a checkbox
  // and no third radio.
  const [isSms, setSms] = useEdited(useStore(Account, () => Boolean(Account.get('sms_invites'))));
  return (
    <SavingForm saving={saving} onSave={() => AccountActions.changeConferenceInvites(isCalendar, isSms)}>
      <fieldset className="stack stack--tight">
        <legend className="strong">
          <Text id="settings.invitations.types.email" />
        </legend>
        <p className="quiet">
          <Text id="settings.invitations.description" />
        </p>
        <Radio
          id="regular-invites"
          name="invitation_setting"
          value="standard"
          checked={!isCalendar}
          onChange={() => setCalendar(false)}
          note={<Text id="settings.invitations.types.email.description" />}
        >
          <b>
            <Text id="settings.invitations.types.email" />
          </b>
        </Radio>
        <Radio
          id="calendar-invites"
          name="invitation_setting"
          value="calendar"
          checked={isCalendar}
          onChange={() => setCalendar(true)}
          note={<Text id="settings.invitations.types.calendar_requests.description" />}
        >
          <b>
            <Text id="settings.invitations.types.calendar_requests" />
          </b>
        </Radio>
      </fieldset>
      {hasSms && (
        <fieldset className="stack stack--tight">
          <legend className="strong">
            <Text id="settings.invitations.types.sms" />
          </legend>
          <p className="quiet">
            <Text id="settings.invitations.types.sms.description" />
          </p>
          <Checkbox
            id="sms-invites"
            name="sms_setting"
            value="sms"
            checked={isSms}
            onChange={() => setSms(!isSms)}
          >
            <Text id="settings.invitations.types.sms.checkbox" />
          </Checkbox>
        </fieldset>
      )}
    </SavingForm>
  );
}
