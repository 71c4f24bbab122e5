import { ConferenceMode } from '@/core/constants';
import { ConferenceModeSelect } from '@/meeting/moderation';
import { SchedulingDetailsActions, useSchedulingForm } from '../../details';
import { SettingPanel } from '../../wizard/SettingPanel';

/** Who may speak; who may write goes along with it. */
export const SpeakingSetting = ({ close }: { close: () => void }) => (
  <SettingPanel title="schedule.speaking.title" close={close}>
    <ConferenceModeSelect
      mode={useSchedulingForm().get('conference_mode') ?? ConferenceMode.CONVERSATION_MODE}
      onModeClick={SchedulingDetailsActions.setConferenceMode}
    />
  </SettingPanel>
);
