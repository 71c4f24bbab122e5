/*
 * Edits a single account flag with one toggle: the change stays in the form until it is saved, and
 * the save updates just that field of the account.
 */
import { useStore } from '@/core/dispatcher';
import { Account, AccountActions } from '@/session/account';
import { SavingForm } from '@/ui/form/SavingForm';
import { Toggle } from '@/ui/form/Toggle';
import { useEdited } from '@/ui/form/useEdited';
import { useSaving } from '@/ui/form/useSaving';
import { Text } from '@/ui/text';

/** Whether a caller who enters a show's id begins an episode. */
export function ConferenceOnDemandSettings() {
  const saving = useSaving('settings.conference_on_demand.success');
  // A missing value counts as off, so the toggle gets a real boolean from its first render on.
  const [isOn, setOn] = useEdited(useStore(Account, () => Boolean(Account.get('conference_on_demand'))));
  return (
    <SavingForm saving={saving} onSave={() => AccountActions.update({ conference_on_demand: isOn })}>
      <p className="quiet">
        <Text id="settings.conference_on_demand.description" />
      </p>
      <Toggle checked={isOn} onChange={() => setOn(!isOn)}>
        <Text id="settings.conference_on_demand.toggle_switch_label" />
      </Toggle>
    </SavingForm>
  );
}
