/*
 * Edits the weekly part of a recurrence: an interval in weeks and a set of weekdays. The parent
 * holds the values, and each change hands it a new object. Days are stored as strings from "0" for
 * Sunday to "6"; the locale decides only the order in which they are shown.
 */
import { useTypingOver } from '@/ui/form/useTypingOver';
import { Text, useIntl, useMessage } from '@/ui/text';
import type { RecurringSettings } from '../../recurrence';
import { WEEKDAYS, weekIn } from './weekdays';

type Weekly = RecurringSettings['weekly'];
type Props = { settings: Weekly; onChange: (weekly: Weekly) => void };

/** Meetings on some weekdays, every week or every few weeks. */
export function WeeklyEditor({ settings, onChange }: Props) {
  const say = useMessage();
  const { locale } = useIntl();
  const typingOver = useTypingOver();
  // Settings without any days are treated as an empty choice.
  const { every, day: days = [] } = settings;
  // This is for the texts alone; the field shows `every` itself, even while it is empty.
  const count = Number(every) || 0;
  // Sorting as text is enough because each day is a single digit: "1" added to ["3", "5"] gives
  // ["1", "3", "5"]. The last day can be taken away, too, which leaves an empty list.
  const flip = (day: string) =>
    onChange({ every, day: days.includes(day) ? days.filter((one) => one !== day) : [...days, day].sort() });
  return (
    <>
      <div className="line">
        <Text id="schedule.recurring.weekly.every" values={{ count }} />
        <input
          id="every"
          className="field__input recurring__count"
          inputMode="numeric"
          {...typingOver}
          aria-label={say('schedule.recurring.weeks.label')}
          value={every}
          onChange={({ target }) => onChange({ ...settings, every: target.value.trim() })}
        />
        <Text id="schedule.recurring.weekly.weeks_on" values={{ count }} />
      </div>
      <fieldset className="week" aria-label={say('schedule.recurring.weekdays')}>
        {weekIn(locale).map((day) => (
          <label key={day}>
            <input
              type="checkbox"
              aria-label={say(WEEKDAYS[day]!)}
              checked={days.includes(String(day))}
              onChange={() => flip(String(day))}
            />
            <span aria-hidden>{say(WEEKDAYS[day]!).slice(0, 1)}</span>
          </label>
        ))}
      </fieldset>
    </>
  );
}
