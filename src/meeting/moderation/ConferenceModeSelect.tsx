/*
 * Renders the four meeting modes as a group of radios and reports a change through `onModeClick`.
 * It holds no state: the `mode` prop alone decides which radio is marked, so a click shows only
 * once the parent passes the new value back.
 */
import { ConferenceMode } from '@/core/constants';
import type { MessageId } from '@/locales';
import { Radio } from '@/ui/form/Radio';
import { Icon } from '@/ui/icon/Icon';
import { Text, useMessage } from '@/ui/text';
import { modeIcons } from './modeIcons';
import './conference-mode-select.css';

/**
 * The order here is the order on screen. The type doesn't demand that every mode is listed: one
 * left out would get no radio, and nothing would be marked while it is the current one.
 */
const MODES: readonly [mode: ConferenceMode, words: MessageId, note: MessageId][] = [
  [
    ConferenceMode.CONVERSATION_MODE,
    'settings.moderator_controls.conversation_mode',
    'settings.moderator_controls.conversation_mode.description',
  ],
  [
    ConferenceMode.Q_AND_A_MODE,
    'settings.moderator_controls.q_and_a_mode',
    'settings.moderator_controls.q_and_a_mode.description',
  ],
  [
    ConferenceMode.PRESENTATION_MODE,
    'settings.moderator_controls.presentation_mode',
    'settings.moderator_controls.presentation_mode.description',
  ],
  [
    ConferenceMode.FOCUS_MODE,
    'settings.moderator_controls.focus_mode',
    'settings.moderator_controls.focus_mode.description',
  ],
];

type Props = { mode: ConferenceMode; onModeClick: (mode: ConferenceMode) => void };

/** The choice of who may speak in a meeting. The form around it keeps and saves it. */
export function ConferenceModeSelect({ mode, onModeClick }: Props) {
  // `aria-label` takes a plain string, so the group's name comes from `useMessage` and not from a
  // `Text` element.
  const say = useMessage();
  return (
    <fieldset className="mode-select" aria-label={say('settings.moderator_controls.conference_mode.title')}>
      {MODES.map(([value, words, note]) => (
        <Radio
          key={value}
          id={value}
          name="conference_mode"
          className="mode-select__mode"
          checked={value === mode}
          onChange={() => onModeClick(value)}
          note={<Text id={note} />}
        >
          <Icon name={modeIcons[value]} size="small" /> <Text id={words} />
        </Radio>
      ))}
    </fieldset>
  );
}
