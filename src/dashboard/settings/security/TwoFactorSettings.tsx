/*
 * Draws a form with one checkbox for the second step of signing in. Ticking it changes the edited
 * copy, and saving hands that copy to `updateOtpEnabled`.
 */
import { useStore } from '@/core/dispatcher';
import { Account, AccountActions } from '@/session/account';
import { Checkbox } from '@/ui/form/Checkbox';
import { SavingForm } from '@/ui/form/SavingForm';
import { useEdited } from '@/ui/form/useEdited';
import { useSaving } from '@/ui/form/useSaving';
import { Text } from '@/ui/text';

/** Whether signing in also takes a mailed code. */
export function TwoFactorSettings() {
  const saving = useSaving('settings.two_factor_authentication.save_success');
  // `Boolean` makes an absent value false, so that the checkbox is controlled from the first
  // render instead of starting without a state.
  const [isOn, setOn] = useEdited(useStore(Account, () => Boolean(Account.otpEnabled())));
  return (
    <SavingForm saving={saving} onSave={() => AccountActions.updateOtpEnabled(isOn)}>
      <p className="quiet">
        <Text id="settings.two_factor_authentication.description" />
      </p>
      <Checkbox name="two_factor_authentication" checked={isOn} onChange={() => setOn(!isOn)}>
        <Text id="settings.two_factor_authentication.enable" />
      </Checkbox>
    </SavingForm>
  );
}
