/*
 * Lets the organizer write the agenda in a text area. Each change goes trimmed into the scheduling
 * form at once, so there is no save step. The text area keeps its own text and takes the stored
 * one only as its start; if it were bound to the trimmed value, a space typed at the end would
 * vanish.
 */
import { Platform } from '@/core/platform';
import { useMessage } from '@/ui/text';
import { SchedulingDetailsActions, useSchedulingForm } from '../../details';
import { SettingPanel } from '../../wizard/SettingPanel';

const ROWS = 10;
const MAX_AGENDA = 20_000;

/** What the guests read about the meeting. */
export function AgendaSetting({ close }: { close: () => void }) {
  const say = useMessage();
  return (
    <SettingPanel title="schedule.date.agenda" close={close}>
      <textarea
        id="agenda"
        className="field__input plan__words fs-exclude"
        aria-label={say('schedule.date.agenda')}
        placeholder={say('schedule.date.agenda.placeholder')}
        rows={ROWS}
        maxLength={MAX_AGENDA}
        // biome-ignore lint/a11y/noAutofocus: it was opened to write in it
        autoFocus={Platform.isAutoFocusAllowed()}
        defaultValue={useSchedulingForm().get('agenda')}
        onChange={({ target }) => SchedulingDetailsActions.setAgenda(target.value.trim())}
      />
    </SettingPanel>
  );
}
