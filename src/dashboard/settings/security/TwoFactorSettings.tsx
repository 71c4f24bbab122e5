import { useState } from 'react';
import { Account, AccountActions } from '@/session/account';
import { Checkbox } from '@/ui/form/Checkbox';
import { Text } from '@/ui/text';
import { SettingsForm } from '../SettingsForm';
import { useAccountSaveAlert } from '../useAccountSaveAlert';

/** Whether signing in also takes a mailed code. */
export function TwoFactorSettings() {
  const saving = useAccountSaveAlert(Account, 'settings.two_factor_authentication.save_success');
  const [isOn, setOn] = useState(() => Boolean(Account.otpEnabled()));
  return (
    <SettingsForm saving={saving} onSave={() => AccountActions.updateOtpEnabled(isOn)}>
      <p className="quiet">
        <Text id="settings.two_factor_authentication.description" />
      </p>
      <Checkbox name="two_factor_authentication" checked={isOn} onChange={() => setOn(!isOn)}>
        <Text id="settings.two_factor_authentication.enable" />
      </Checkbox>
    </SettingsForm>
  );
}
