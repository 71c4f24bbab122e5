/*
 * Lets one pick the mode in which meetings begin and saves it together with the chat mode that
 * `getInitialChatMode` derives from it. An account without a stored mode is shown as
 * `CONVERSATION_MODE`.
 */
import { useState } from 'react';
import { ConferenceMode } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { getInitialChatMode } from '@/core/features';
import { ConferenceModeSelect } from '@/meeting/moderation';
import { Account, AccountActions } from '@/session/account';
import { SavingForm } from '@/ui/form/SavingForm';
import { useSaving } from '@/ui/form/useSaving';
import { Text } from '@/ui/text';

/** How this person's meetings begin, unless one is scheduled otherwise. */
export function MeetingModeSettings() {
  const saving = useSaving('settings.invitations.save_success');
  const stored = useStore(Account, Account.getMuteMode) ?? ConferenceMode.CONVERSATION_MODE;
  // Undefined means that nothing was picked, so the stored mode shows through, later changes of it
  // included. Once saved it is cleared again, and the account's value counts.
  const [chosen, setChosen] = useState<ConferenceMode>();
  const mode = chosen ?? stored;
  return (
    <SavingForm
      saving={saving}
      onSave={() => AccountActions.changeModeratorMode(mode, getInitialChatMode(mode))}
      onSaved={() => setChosen(undefined)}
    >
      <p className="quiet">
        <Text id="settings.moderator_controls.description" />
      </p>
      <ConferenceModeSelect mode={mode} onModeClick={setChosen} />
    </SavingForm>
  );
}
