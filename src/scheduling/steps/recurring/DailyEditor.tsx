/*
 * Edits the daily part of a recurrence and holds no values of its own: the parent passes
 * `settings` in and gets a complete new object for each change. The two radios set the mode, and
 * the number field sets it to `n_days` as soon as it is focused or typed in. What is typed travels
 * as a string.
 */
import { Radio } from '@/ui/form/Radio';
import { useTypingOver } from '@/ui/form/useTypingOver';
import { Text, useMessage } from '@/ui/text';
import type { RecurringSettings } from '../../recurrence';

type Daily = RecurringSettings['daily'];
type Props = { settings: Daily; onChange: (daily: Daily) => void };

/** Meetings every few days, or on working days. */
export function DailyEditor({ settings, onChange }: Props) {
  const say = useMessage();
  const typingOver = useTypingOver();
  // This number serves the wording alone: an empty field or "abc" comes to 0 here, while the field
  // goes on showing what was typed.
  const days = Number(settings.every) || 0;
  const choice = (mode: Daily['mode']) => ({
    name: 'daily_mode',
    checked: settings.mode === mode,
    // Spreading the settings keeps `every`, so whoever tries working days and comes back finds the
    // same number.
    onChange: () => onChange({ ...settings, mode }),
  });
  return (
    <fieldset className="stack stack--tight" aria-label={say('schedule.recurring.daily')}>
      <div className="line">
        <Radio {...choice('n_days')}>
          <Text id="schedule.recurring.daily.every" values={{ count: days }} />
        </Radio>
        <input
          id="every"
          className="field__input recurring__count"
          inputMode="numeric"
          {...typingOver}
          aria-label={say('schedule.recurring.days.label')}
          value={settings.every}
          onFocus={(event) => {
            // This handler stands after the spread and replaces the one from `typingOver`, so that
            // one has to be called by hand.
            typingOver.onFocus(event);
            onChange({ ...settings, mode: 'n_days' });
          }}
          onChange={({ target }) => onChange({ mode: 'n_days', every: target.value.trim() })}
        />
        <Text id="schedule.recurring.daily.days" values={{ days }} />
      </div>
      <Radio {...choice('weekday')}>
        <Text id="schedule.recurring.daily.every_weekday" />
      </Radio>
    </fieldset>
  );
}
