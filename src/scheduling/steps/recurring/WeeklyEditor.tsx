import { Text, useMessage } from '@/ui/text';
import type { RecurringSettings } from '../../recurrence';
import { WEEKDAYS } from './weekdays';

type Weekly = RecurringSettings['weekly'];
type Props = { settings: Weekly; onChange: (weekly: Weekly) => void };

/** On some days of every so many weeks. */
export function WeeklyEditor({ settings, onChange }: Props) {
  const say = useMessage();
  const { every, day: days = [] } = settings;
  const flip = (day: string) =>
    onChange({ every, day: days.includes(day) ? days.filter((one) => one !== day) : [...days, day].sort() });
  return (
    <>
      <div className="line">
        <Text id="schedule.recurring.weekly.every" />
        <input
          id="every"
          className="field__input recurring__count"
          inputMode="numeric"
          aria-label={say('schedule.recurring.weeks.label')}
          value={every}
          onChange={({ target }) => onChange({ ...settings, every: target.value.trim() })}
        />
        <Text id="schedule.recurring.weekly.weeks_on" values={{ count: Number(every) || 0 }} />
      </div>
      <fieldset className="week" aria-label={say('schedule.recurring.weekdays')}>
        {WEEKDAYS.map((name, place) => (
          <label key={name}>
            <input
              type="checkbox"
              aria-label={say(name)}
              checked={days.includes(String(place))}
              onChange={() => flip(String(place))}
            />
            <span aria-hidden>{say(name).slice(0, 1)}</span>
          </label>
        ))}
      </fieldset>
    </>
  );
}
