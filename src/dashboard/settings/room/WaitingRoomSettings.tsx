/*
 * Draws a form with one switch for the waiting room. Turning the switch changes just the edited
 * copy; `changeWaitingRoom` is called with it when the form is saved.
 */
import { useStore } from '@/core/dispatcher';
import { Account, AccountActions } from '@/session/account';
import { SavingForm } from '@/ui/form/SavingForm';
import { Toggle } from '@/ui/form/Toggle';
import { useEdited } from '@/ui/form/useEdited';
import { useSaving } from '@/ui/form/useSaving';
import { Text } from '@/ui/text';

/** Whether people wait until the host lets them in. */
export function WaitingRoomSettings() {
  const saving = useSaving('settings.invitations.save_success');
  // `Boolean` turns a value that isn't there into false, so the switch gets a definite state.
  const [isOn, setOn] = useEdited(useStore(Account, () => Boolean(Account.isWaitingRoomEnabled())));
  return (
    <SavingForm saving={saving} onSave={() => AccountActions.changeWaitingRoom(isOn)}>
      <div className="quiet">
        <Text id="settings.waiting_room.description" />
      </div>
      <Toggle checked={isOn} onChange={() => setOn(!isOn)}>
        <Text id="settings.waiting_room.toggle_switch_label" />
      </Toggle>
    </SavingForm>
  );
}
