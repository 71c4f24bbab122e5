/*
 * Offers the chat modes of a webinar in a labelled select and reports the chosen one through
 * onChange. It holds no state: the caller passes the current mode back in, and a cleared selection
 * is not reported.
 */
import { ChatMode } from '@/core/constants';
import { Field } from '@/ui/form/Field';
import { Select } from '@/ui/select/Select';
import { Text, useMessage } from '@/ui/text';

/**
 * The options appear in this order. Each mode listed needs two messages, one under its value for
 * the label and one ending in ".description" for the open menu; the closed select shows the label
 * alone.
 */
const MODES = [
  ChatMode.CHAT_MODERATOR,
  ChatMode.CHAT_OPEN_AND_PRIVATE_CHAT,
  ChatMode.CHAT_OPEN,
  ChatMode.CHAT_CLOSED,
] as const;

type Props = { chatMode: ChatMode | undefined; onChange: (mode: ChatMode) => void };

/** Who may write in the chat of a webinar. */
export function ChatModeSelect({ chatMode, onChange }: Props) {
  const say = useMessage();
  const options = MODES.map((value) => ({ value, label: say(`participant_list.chat_mode.${value}`) }));
  return (
    <Field id="chatMode" label={<Text id="schedule.summary.chat_mode" />}>
      {(control) => (
        <Select
          {...control}
          isSearchable={false}
          options={options}
          value={chatMode}
          onChange={(option) => option && onChange(option.value)}
          formatOptionLabel={({ value, label }, { context }) =>
            context === 'value' ? (
              label
            ) : (
              <>
                <b className="strong">{label}</b>
                <br />
                <span className="small quiet">
                  <Text id={`participant_list.chat_mode.${value}.description`} />
                </span>
              </>
            )
          }
        />
      )}
    </Field>
  );
}
