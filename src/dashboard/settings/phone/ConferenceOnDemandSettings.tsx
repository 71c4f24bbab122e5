import { useStore } from '@/core/dispatcher';
import { Account, AccountActions } from '@/session/account';
import { Toggle } from '@/ui/form/Toggle';
import { Text } from '@/ui/text';
import { SettingsForm } from '../SettingsForm';
import { useAccountSaveAlert } from '../useAccountSaveAlert';
import { useEdited } from '../useEdited';

/** Whether a caller who enters a show's id begins an episode. */
export function ConferenceOnDemandSettings() {
  const saving = useAccountSaveAlert(Account, 'settings.conference_on_demand.success');
  const [isOn, setOn] = useEdited(useStore(Account, () => Boolean(Account.get('conference_on_demand'))));
  return (
    <SettingsForm saving={saving} onSave={() => AccountActions.update({ conference_on_demand: isOn })}>
      <p className="quiet">
        <Text id="settings.conference_on_demand.description" />
      </p>
      <Toggle checked={isOn} onChange={() => setOn(!isOn)}>
        <Text id="settings.conference_on_demand.toggle_switch_label" />
      </Toggle>
    </SettingsForm>
  );
}
