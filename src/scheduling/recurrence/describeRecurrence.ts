/*
 * Puts the repetition of a meeting into one phrase. The period picks the message and the field
 * that holds its count, and a weekly series on two or more days gets their names added. The `type`
 * is not looked at, so a single meeting would be described by its period too.
 */
import { dayjs } from '@/core/formats';
import type { Say } from '@/ui/text';
import type { RecurringSettings } from './RecurringSettings';

const ONCE_IN = {
  daily: 'schedule.recurring.daily',
  weekly: 'schedule.recurring.weekly',
  monthly: 'schedule.recurring.monthly',
} as const;
const EVERY = {
  daily: 'schedule.recurring.every_n_days',
  weekly: 'schedule.recurring.every_n_weeks',
  monthly: 'schedule.recurring.every_n_months',
} as const;

/** How a meeting is repeated, in a few words. Its first date says the rest, unless it falls on several weekdays. */
export function describeRecurrence(say: Say, settings: RecurringSettings): string {
  const { period, daily, weekly, monthly } = settings;
  if (period === 'daily' && daily.mode === 'weekday') return say('schedule.recurring.daily.every_weekday');
  const count = Number(
    {
      daily: daily.every,
      weekly: weekly.every,
      monthly: monthly.mode === 'day_month' ? monthly.every_n_months : monthly.n_months,
    }[period],
  );
  // "2" gives the counted wording, "1" the plain one. Text that is empty or no number becomes 0 or
  // NaN, which is not above 1 either.
  const often = count > 1 ? say(EVERY[period], { count }) : say(ONCE_IN[period]);
  const weekdays = period === 'weekly' ? (weekly.day ?? []) : [];
  if (weekdays.length < 2) return often;
  // Today only serves as a carrier: `day(1)` moves it to the Monday of its week, and just the name
  // is kept.
  const names = weekdays.map((day) => dayjs().day(Number(day)).format('dddd'));
  const days = new Intl.ListFormat(dayjs.locale()).format(names);
  return say('schedule.recurring.on_weekdays', { often, days });
}
