/*
 * Edits the monthly part of a recurrence in two rows, each with a radio, its own day fields and
 * its own interval in months. The parent holds the values and gets a full new object for each
 * change. Both rows keep their values whichever is chosen; `mode` tells which one counts. The
 * helpers inside the component build the radios and selects, so that touching a select also
 * chooses its row.
 */
import type { ReactNode } from 'react';
import type { MessageId } from '@/locales';
import { NativeSelect } from '@/ui/form/NativeSelect';
import { Radio } from '@/ui/form/Radio';
import { Text, useMessage } from '@/ui/text';
import type { RecurringSettings } from '../../recurrence';
import { WEEKDAYS } from './weekdays';

type Monthly = RecurringSettings['monthly'];
type Props = { settings: Monthly; onChange: (monthly: Monthly) => void };
type Choice = readonly [value: string, words: ReactNode];

/**
 * Values are strings, since that is what a select reports, while the words stay numbers:
 * `numbers(2)` gives ["1", 1] and ["2", 2].
 */
const numbers = (most: number): Choice[] =>
  Array.from({ length: most }, (_, place) => [String(place + 1), place + 1]);
/**
 * The order carries meaning: the place plus one becomes the stored value, so "first" is "1" and
 * "last" is "5". Moving an entry would change what held settings say.
 */
const NTH: readonly MessageId[] = [
  'schedule.recurring.monthly.nth_day_of_month.first',
  'schedule.recurring.monthly.nth_day_of_month.second',
  'schedule.recurring.monthly.nth_day_of_month.third',
  'schedule.recurring.monthly.nth_day_of_month.fourth',
  'schedule.recurring.monthly.nth_day_of_month.last',
];

/** On a fixed day of the month, or for instance on its second Monday. */
export function MonthlyEditor({ settings, onChange }: Props) {
  const say = useMessage();
  /** Whatever is chosen in a row makes it the one that counts. */
  const select = (
    mode: Monthly['mode'],
    field: keyof Monthly,
    label: MessageId,
    choices: readonly Choice[],
  ) => (
    <NativeSelect
      id={field}
      aria-label={say(label)}
      value={settings[field]}
      onChange={({ target }) => onChange({ ...settings, mode, [field]: target.value })}
    >
      {choices.map(([value, words]) => (
        <option key={value} value={value}>
          {words}
        </option>
      ))}
    </NativeSelect>
  );
  const choice = (mode: Monthly['mode']) => ({
    id: mode,
    name: 'schedule[monthly][mode]',
    value: mode,
    checked: settings.mode === mode,
    // Only the mode changes here; the fields of both rows stay as they are.
    onChange: () => onChange({ ...settings, mode }),
  });
  // The value of a day is its place in `WEEKDAYS`, so Sunday is "0" wherever it is shown. The list
  // below moves it behind Saturday with two slices, which changes the order on screen but not the
  // values.
  const days = WEEKDAYS.map((name, place): Choice => [String(place), say(name)]);
  // `before` counts from 0, so the first entry is falsy and gets the plain word for monthly. The
  // second has `before` 1 and reads as every 2 months, with the value "2".
  const periods = numbers(12).map(
    ([value], before): Choice => [
      value,
      before
        ? say('schedule.recurring.every_n_months', { count: before + 1 })
        : say('schedule.recurring.monthly'),
    ],
  );
  // Each row stores its interval in a field of its own, which also gives the two selects different
  // ids. `mode` has to be that of the row the select stands in, or a change would choose the other
  // row.
  const months = (field: 'every_n_months' | 'n_months', mode: Monthly['mode']) => (
    <div className="line recurring__months">
      {select(mode, field, 'schedule.recurring.months.label', periods)}
    </div>
  );
  return (
    <fieldset className="stack" aria-label={say('schedule.recurring.monthly')}>
      <div className="stack stack--tight">
        <div className="line">
          <Radio {...choice('day_month')}>
            <Text id="schedule.recurring.monthly.day" />
          </Radio>
          {select('day_month', 'day', 'schedule.recurring.monthly.day', numbers(31))}
        </div>
        {months('every_n_months', 'day_month')}
      </div>
      <div className="stack stack--tight">
        <div className="line">
          <Radio {...choice('month_day')}>
            <Text id="schedule.recurring.monthly.the" />
          </Radio>
          {select(
            'month_day',
            'nth_day_of_month',
            'schedule.recurring.which.label',
            NTH.map((id, place): Choice => [String(place + 1), say(id)]),
          )}
          {select('month_day', 'day_of_month', 'schedule.recurring.weekdays', [
            ['day', say('schedule.recurring.monthly.day')],
            ...days.slice(1),
            ...days.slice(0, 1),
          ])}
        </div>
        {months('n_months', 'month_day')}
      </div>
    </fieldset>
  );
}
