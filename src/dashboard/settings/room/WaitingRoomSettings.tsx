import { useStore } from '@/core/dispatcher';
import { Account, AccountActions } from '@/session/account';
import { SavingForm } from '@/ui/form/SavingForm';
import { Toggle } from '@/ui/form/Toggle';
import { useSaving } from '@/ui/form/useSaving';
import { Text } from '@/ui/text';

/** Whether people wait until the host lets them in. */
export function WaitingRoomSettings() {
  const saving = useSaving('settings.invitations.save_success');
  const isOn = useStore(Account, () => Boolean(Account.isWaitingRoomEnabled()));
  const flip = () => {
    if (!saving.isSaving) void saving.save(() => AccountActions.changeWaitingRoom(!isOn));
  };
  return (
    <SavingForm saving={saving}>
      <div className="quiet">
        <Text id="settings.waiting_room.description" />
      </div>
      <Toggle checked={isOn} onChange={flip}>
        <Text id="settings.waiting_room.toggle_switch_label" />
      </Toggle>
    </SavingForm>
  );
}
