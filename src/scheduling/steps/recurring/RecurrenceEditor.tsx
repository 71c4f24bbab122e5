/*
 * Lets people choose how a meeting repeats, on a draft that reaches the scheduling form only when
 * the panel saves. The draft starts from the series in the form, or from the day of the planned
 * start. The segments choose the period, the editor for that period changes its part of the draft,
 * and a select sets the number of meetings. Saving reduces the draft to the chosen period, hands
 * it to the form and, if that succeeds, moves a start that no longer fits.
 */
import { fromAbsolute, toCalendarDate } from '@internationalized/date';
import { useState } from 'react';
import { Field } from '@/ui/form/Field';
import { NativeSelect } from '@/ui/form/NativeSelect';
import { Segments } from '@/ui/form/Segments';
import { Text, useMessage } from '@/ui/text';
import { SchedulingDetailsActions, useSchedulingForm } from '../../details';
import {
  DEFAULT_RECURRING_SETTINGS,
  firstFitting,
  MAX_RECURRING_OCCURRENCES,
  type RecurrencePeriod,
  type RecurringSettings,
  weekdayOf,
} from '../../recurrence';
import { SettingPanel } from '../../wizard/SettingPanel';
import { DailyEditor } from './DailyEditor';
import { MonthlyEditor } from './MonthlyEditor';
import { WeeklyEditor } from './WeeklyEditor';
import './recurring.css';

/** Only the chosen period carries what people chose. */
const recordOf = ({ daily, weekly, monthly, ...rest }: RecurringSettings): RecurringSettings => ({
  ...DEFAULT_RECURRING_SETTINGS,
  ...rest,
  type: 'recurring',
  ...{ daily: { daily }, weekly: { weekly }, monthly: { monthly } }[rest.period],
});

/** How often the meeting comes again, and how many times. */
export function RecurrenceEditor({ close }: { close: () => void }) {
  const say = useMessage();
  const form = useSchedulingForm();
  // The time zone decides which day the start falls on: the same instant can be the 14th in one
  // zone and the 15th in another.
  const [start, timeZone] = [form.get('startDateTime'), form.get('timeZone')];
  // This runs once, when the panel opens, so later changes to the form don't disturb the draft. A
  // start on the 15th gives the monthly `day` "15" and `nth_day_of_month` "3", as 15 / 7 is
  // rounded up; the 14th still gives "2", and from the 29th on it is "5", which the monthly editor
  // calls the last.
  const [settings, setSettings] = useState<RecurringSettings>(() => {
    // The day that was chosen is the one that comes again.
    const day = toCalendarDate(fromAbsolute(start, timeZone));
    // The defaults supply what the start can't tell, such as the interval.
    const { weekly, monthly } = DEFAULT_RECURRING_SETTINGS;
    // If this is a series already, its own period is laid over the derived values at the end and
    // wins. The other periods keep the derived values, ready for somebody who switches to them.
    const held = form.get('recurringSettings');
    return {
      ...held,
      weekly: { ...weekly, day: [String(weekdayOf(day))] },
      monthly: {
        ...monthly,
        day: String(day.day),
        nth_day_of_month: String(Math.ceil(day.day / 7)),
        day_of_month: String(weekdayOf(day)),
      },
      // A series is described by its own period alone.
      ...(form.isRecurring() && { [held.period]: held[held.period] }),
    };
  });
  // The merge is one level deep, so a caller passes a whole `weekly` or `ending`, not a single
  // field of it. It builds on the settings of the current render: what changes together belongs in
  // one call, as with `type` and `period` below.
  const change = (part: Partial<RecurringSettings>) => setSettings({ ...settings, ...part });

  // What this returns tells the panel how saving went: an error, or undefined when there is none.
  function save() {
    if (settings.type === 'once') {
      // A meeting that was never a series has nothing to remove, so the form is left alone.
      if (form.isRecurring()) SchedulingDetailsActions.removeRecurringSettings();
      return undefined;
    }
    // Choices tried out under another period go back to the defaults here: a weekly draft keeps
    // `weekly` and loses what was set in `daily` and `monthly`.
    const record = recordOf(settings);
    const error = SchedulingDetailsActions.setRecurringSettings(record);
    // The start is looked at only after the series was accepted; after an error it stays put. One
    // that the form still finds valid isn't moved either.
    if (!error && !form.isStartDateTimeValid(start))
      SchedulingDetailsActions.setStartDateTime(firstFitting(record, start, timeZone));
    return error;
  }

  const { type, period, ending } = settings;
  // "never" is no period: it stands for the type `once` and is translated in both directions
  // below. Choosing it leaves `period` and its values in the draft, so they are back when a period
  // is chosen again.
  const choices = [
    // A series that is there stays one.
    {
      value: 'never',
      label: <Text id="schedule.recurring.never" />,
      disabled: form.isEditing() && form.isRecurring(),
    },
    { value: 'daily', label: <Text id="schedule.recurring.daily" /> },
    { value: 'weekly', label: <Text id="schedule.recurring.weekly" /> },
    { value: 'monthly', label: <Text id="schedule.recurring.monthly" /> },
  ] as const;
  // The select for the number of meetings shows `n_occurrences`, so "none" is written there as
  // well as into `mode`. Choosing 5 gives the mode `n_occurrences` with the value "5".
  return (
    <SettingPanel title="schedule.recurring.repeats" close={close} onSave={save}>
      <Segments<RecurrencePeriod | 'never'>
        className="recurring__period"
        label={say('schedule.recurring.period.label')}
        value={type === 'once' ? 'never' : period}
        onChange={(value) =>
          change(value === 'never' ? { type: 'once' } : { type: 'recurring', period: value })
        }
        options={choices}
      />
      {type === 'recurring' && (
        <>
          {period === 'daily' && (
            <DailyEditor settings={settings.daily} onChange={(daily) => change({ daily })} />
          )}
          {period === 'weekly' && (
            <WeeklyEditor settings={settings.weekly} onChange={(weekly) => change({ weekly })} />
          )}
          {period === 'monthly' && (
            <MonthlyEditor settings={settings.monthly} onChange={(monthly) => change({ monthly })} />
          )}
          <Field id="occurrences" label={<Text id="schedule.recurring.occurrences.label" />}>
            {(control) => (
              <NativeSelect
                {...control}
                value={ending.n_occurrences}
                onChange={({ target: { value } }) =>
                  change({
                    ending: {
                      ...ending,
                      mode: value === 'none' ? 'none' : 'n_occurrences',
                      n_occurrences: value,
                    },
                  })
                }
              >
                <option value="none">{say('schedule.recurring.indefinitely')}</option>
                {Array.from({ length: MAX_RECURRING_OCCURRENCES }, (_, place) => place + 1).map((x) => (
                  <option key={x} value={x}>
                    {say('schedule.recurring.x_times', { x })}
                  </option>
                ))}
              </NativeSelect>
            )}
          </Field>
        </>
      )}
    </SettingPanel>
  );
}
