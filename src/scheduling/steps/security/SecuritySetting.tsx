/*
 * Edits the access code on a draft of three values: whether it is a one-time code, the kind of
 * additional security, and the passcode. The two options below share that draft, and saving hands
 * all three to the form together. For a meeting that is being edited the panel gets no `onSave`,
 * shows a warning and tells both options about it.
 */
import { useState } from 'react';
import { AdditionalSecurityType } from '@/core/constants';
import { Account } from '@/session/account';
import { Alert } from '@/ui/alert/Alert';
import { Text } from '@/ui/text';
import { SchedulingDetailsActions, useSchedulingForm } from '../../details';
import { AdditionalSecurityOption, OneTimeAccessCodeOption } from '../../options';
import { SettingPanel } from '../../wizard/SettingPanel';

/** The codes by which people come in. A meeting that its guests know of keeps them. */
export function SecuritySetting({ close }: { close: () => void }) {
  const form = useSchedulingForm();
  const isEditing = form.isEditing();
  // The form supplies only the first values; from then on these states lead until the panel is
  // saved.
  const [isOneTime, setOneTime] = useState(form.get('oneTimeAccessCodeChecked'));
  const [type, setType] = useState<AdditionalSecurityType>(form.get('additionalSecurityType'));
  const [passcode, setPasscode] = useState(form.get('sharedPasscode') ?? '');
  return (
    <SettingPanel
      title="schedule.security.access_code"
      close={close}
      {...(!isEditing && {
        // The three values go in one call, as they depend on each other.
        onSave: () => SchedulingDetailsActions.changeSecuritySettings(isOneTime, type, passcode),
      })}
      at={type === AdditionalSecurityType.SHARED_PASSCODE ? 'shared_passcode' : undefined}
    >
      <Alert open={isEditing} type="warning" message={<Text id="schedule.security.edit" />} />
      <OneTimeAccessCodeOption
        isEditing={isEditing}
        oneTimeCodeEnabled={isOneTime}
        additionalSecurityType={type}
        onChange={(isOn, fitting) => {
          // The option names the kind of security that fits the new choice, so both are set
          // together and don't drift apart.
          setOneTime(isOn);
          setType(fitting);
          // Without a one-time code the passcode goes back to the account's own, or to an empty
          // text if it has none; what was typed before is dropped.
          if (!isOn) setPasscode(Account.getSecurityCode() ?? '');
        }}
      />
      <AdditionalSecurityOption
        isEditing={isEditing}
        oneTimeCodeEnabled={isOneTime}
        additionalSecurityType={type}
        sharedPasscode={passcode}
        onChange={(chosen) => {
          setType(chosen.additionalSecurityType);
          setPasscode(chosen.sharedPasscode);
        }}
      />
    </SettingPanel>
  );
}
