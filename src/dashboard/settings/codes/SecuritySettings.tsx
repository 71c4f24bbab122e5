/*
 * Edits three linked settings as one: one-time codes, the type of additional security and the
 * shared passcode. Each starts from the Account store and is changed locally; saving sends all
 * three in a single call, with a confirming question handed to the form. The two option fields see
 * each other's values, as a choice in one can change the other.
 */
import { useStore } from '@/core/dispatcher';
import { AdditionalSecurityOption, OneTimeAccessCodeOption } from '@/scheduling/options';
import { Account, AccountActions } from '@/session/account';
import { askFirst } from '@/ui/form/askFirst';
import { SavingForm } from '@/ui/form/SavingForm';
import { useEdited } from '@/ui/form/useEdited';
import { useSaving } from '@/ui/form/useSaving';
import { Text } from '@/ui/text';

const confirm = () =>
  askFirst({
    title: <Text id="settings.security.modal.title" />,
    children: <Text id="settings.security.modal.body" />,
    confirm: <Text id="buttons.save" />,
    cancel: <Text id="buttons.cancel" />,
  });

/** Behind which codes this person's meetings are held. */
export function SecuritySettings() {
  const saving = useSaving('settings.security.saved');
  const storedPasscode = useStore(Account, Account.getSecurityCode) ?? '';
  const [hasOwnCodes, setOwnCodes] = useEdited(useStore(Account, Account.getOneTimeAccessCode));
  const [type, setType] = useEdited(useStore(Account, Account.getAdditionalSecurityType));
  const [passcode, setPasscode] = useEdited(storedPasscode);
  return (
    <SavingForm
      saving={saving}
      confirm={confirm}
      onSave={() => AccountActions.updateSecurity(hasOwnCodes, type, passcode)}
    >
      <OneTimeAccessCodeOption
        oneTimeCodeEnabled={hasOwnCodes}
        additionalSecurityType={type}
        onChange={(isOn, fitting) => {
          // The option reports a type that fits the new switch position. Both are set together, so
          // the pair stays matched.
          setOwnCodes(isOn);
          setType(fitting);
          // Turning one-time codes off drops an unsaved passcode: with 1234 stored and 9999 typed,
          // 1234 is back in the field.
          if (!isOn) setPasscode(storedPasscode);
        }}
      />
      <AdditionalSecurityOption
        oneTimeCodeEnabled={hasOwnCodes}
        additionalSecurityType={type}
        sharedPasscode={passcode}
        onChange={(security) => {
          // Type and passcode come as one answer and are both taken over, so neither is left from
          // an earlier choice.
          setType(security.additionalSecurityType);
          setPasscode(security.sharedPasscode);
        }}
      />
    </SavingForm>
  );
}
