/*
 * Switches the mode of the running meeting as soon as a radio is pressed, with no step for saving.
 * The press goes to the `changeMode` command, and the mark comes back from `ConferenceCall`, so
 * the choice travels out and back before the radio changes.
 */
import { ConferenceMode } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import type { MessageId } from '@/locales';
import { changeMode } from '@/meeting/commands';
import { ConferenceCall } from '@/meeting/state';
import { Radio } from '@/ui/form/Radio';
import { Text } from '@/ui/text';

/**
 * Shown in this order, with `name` as the label and `about` as the note. A mode missing here would
 * have no radio, and none would be marked while it is in force.
 */
const modes: readonly { mode: ConferenceMode; name: MessageId; about: MessageId }[] = [
  {
    mode: ConferenceMode.CONVERSATION_MODE,
    name: 'mod_controls.conversation',
    about: 'mod_controls.conversation_description',
  },
  {
    mode: ConferenceMode.Q_AND_A_MODE,
    name: 'mod_controls.q_and_a',
    about: 'mod_controls.q_and_a_description',
  },
  {
    mode: ConferenceMode.PRESENTATION_MODE,
    name: 'mod_controls.presentation',
    about: 'mod_controls.presentation_description',
  },
  {
    mode: ConferenceMode.FOCUS_MODE,
    name: 'mod_controls.focus',
    about: 'mod_controls.focus_description',
  },
];

/** Who may speak. What is marked is what the service says, not what was pressed. */
export function MuteModePanel() {
  // No choice is kept locally, so a press that has no effect leaves the mark where it was.
  const current = useStore(ConferenceCall, ConferenceCall.getMuteMode);
  return (
    <fieldset className="stack">
      <legend className="field__label">
        <Text id="settings.moderator_controls.conference_mode.title" />
      </legend>
      {modes.map(({ mode, name, about }) => (
        <Radio
          key={mode}
          name="mute-mode"
          checked={mode === current}
          note={<Text id={about} />}
          onChange={() => changeMode.press(mode)}
        >
          <Text id={name} />
        </Radio>
      ))}
    </fieldset>
  );
}
