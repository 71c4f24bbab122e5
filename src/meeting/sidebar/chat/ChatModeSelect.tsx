import type { ChatMode } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { ConferenceCallActions } from '@/meeting/state';
import { Select } from '@/ui/select/Select';
import { Text, useMessage } from '@/ui/text';
import { chatModes } from './chatModes';

const Option = ({ mode }: { mode: ChatMode }) => (
  <span className="chat-mode">
    <Text id={`participant_list.chat_mode.${mode}`} />
    <span className="small quiet">
      <Text id={`participant_list.chat_mode.${mode}.description`} />
    </span>
  </span>
);

/** Who may write in the meeting, for those who lead it to choose. */
export function ChatModeSelect({ chatMode }: { chatMode: ChatMode }) {
  const say = useMessage();
  const modes = useStore(Features, chatModes);
  const options = modes.map((value) => ({ value, label: say(`participant_list.chat_mode.${value}`) }));
  return (
    <Select
      id="chatMode"
      name="chatMode"
      aria-label={say('aria-label.sidebar.chat_mode')}
      isSearchable={false}
      options={options}
      value={chatMode}
      placeholder={say(`participant_list.chat_mode.${chatMode}`)}
      formatOptionLabel={({ value, label }, { context }) =>
        context === 'menu' ? <Option mode={value} /> : label
      }
      onChange={(chosen) => chosen && void ConferenceCallActions.changeChatMode(chosen.value)}
    />
  );
}
