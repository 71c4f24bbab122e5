/*
 * Edits the webinar options of the scheduling form in a panel. Values are read from the form on
 * each render, and every control sends its change to SchedulingDetailsActions at once, so there is
 * no draft to save or discard when the panel closes. The checkboxes send the opposite of the value
 * they were rendered with.
 */
import { Checkbox } from '@/ui/form/Checkbox';
import { Text } from '@/ui/text';
import { SchedulingDetailsActions, useSchedulingForm } from '../../details';
import { SettingPanel } from '../../wizard/SettingPanel';
import { ChatModeSelect } from './ChatModeSelect';

/** What the audience of a webinar may see, and whether it registers first. */
export function WebinarSetting({ close }: { close: () => void }) {
  const form = useSchedulingForm();
  // Options that are undefined count as off, which keeps the checkboxes controlled from the first
  // render. The object itself must exist, or the destructuring throws.
  const { show_attendee_list = false, show_attendee_count = false } = form.get('webinarOptions');
  const [registers, hidesNumbers] = [form.get('requireRegistration'), form.get('skipDialInNumber')];
  // Practice mode is the reverse of autoStream, so the handler can pass this value on unchanged:
  // with autoStream false the box is checked, and a click calls setAutoStream(true), which
  // unchecks it.
  const practises = !form.get('autoStream');
  return (
    <SettingPanel title="schedule.webinar.options" close={close}>
      <ChatModeSelect
        chatMode={form.get('chat') ?? form.get('originalConferenceCall')?.chat}
        onChange={SchedulingDetailsActions.setChatMode}
      />
      <Checkbox
        id="practice_mode"
        checked={practises}
        onChange={() => SchedulingDetailsActions.setAutoStream(practises)}
        note={<Text id="schedule.webinar.practice_mode.uncheck" />}
      >
        <Text id="schedule.webinar.practice_mode.enable" />
      </Checkbox>
      <Checkbox
        id="registration_questions"
        checked={registers}
        onChange={() => SchedulingDetailsActions.setRequireRegistration(!registers)}
      >
        <Text id="schedule.webinar.require_registration" />
      </Checkbox>
      <Checkbox
        id="include_dialin_numbers"
        checked={hidesNumbers}
        onChange={() => SchedulingDetailsActions.setSkipDialInNumber(!hidesNumbers)}
      >
        <Text id="schedule.webinar.include_dialin_numbers" />
      </Checkbox>
      <Checkbox
        id="show_attendee_list"
        checked={show_attendee_list}
        onChange={() => SchedulingDetailsActions.setWebinarOptions('show_attendee_list', !show_attendee_list)}
      >
        <Text id="schedule.webinar.show_attendee_list" />
      </Checkbox>
      <Checkbox
        id="show_attendee_count"
        checked={show_attendee_count}
        onChange={() =>
          SchedulingDetailsActions.setWebinarOptions('show_attendee_count', !show_attendee_count)
        }
      >
        <Text id="schedule.webinar.show_attendee_count" />
      </Checkbox>
    </SettingPanel>
  );
}
