import { useState } from 'react';
import { ConferenceMode } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { ConferenceModeSelect } from '@/meeting/modes';
import { getInitialChatMode } from '@/meeting/state';
import { Account, AccountActions } from '@/session/account';
import { Text } from '@/ui/text';
import { SettingsForm } from '../SettingsForm';
import { useAccountSaveAlert } from '../useAccountSaveAlert';

/** How this person's meetings begin, unless one is scheduled otherwise. */
export function MeetingModeSettings() {
  const saving = useAccountSaveAlert(Account, 'settings.invitations.save_success');
  const stored = useStore(Account, Account.getMuteMode) ?? ConferenceMode.CONVERSATION_MODE;
  const [chosen, setChosen] = useState<ConferenceMode>();
  const mode = chosen ?? stored;
  return (
    <SettingsForm
      saving={saving}
      onSave={() => AccountActions.changeModeratorMode(mode, getInitialChatMode(mode))}
      onSaved={() => setChosen(undefined)}
    >
      <p className="quiet">
        <Text id="settings.moderator_controls.description" />
      </p>
      <ConferenceModeSelect mode={mode} onModeClick={setChosen} />
    </SettingsForm>
  );
}
