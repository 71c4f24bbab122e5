import { type CalendarDate, fromAbsolute, toCalendarDate, toTime, toZoned } from '@internationalized/date';
import type { RecurringSettings } from './RecurringSettings';

/** 0 is Sunday, in every language. */
export const weekdayOf = (date: CalendarDate) =>
  new Date(Date.UTC(date.year, date.month - 1, date.day)).getUTCDay();

const lastOf = (date: CalendarDate) => date.calendar.getDaysInMonth(date);

/** The day of the month on which its nth such weekday lies; the 5th is the last. */
function nthWeekday(date: CalendarDate, nth: number, weekday: number): number {
  const first = weekdayOf(date.set({ day: 1 }));
  let day = 1 + ((weekday - first + 7) % 7) + 7 * (nth - 1);
  while (day > lastOf(date)) day -= 7;
  return day;
}

/** Whether a meeting that is repeated in this way can fall on the day. */
export function fitsRecurrence(settings: RecurringSettings, date: CalendarDate): boolean {
  const { type, period, daily, weekly, monthly } = settings;
  if (type === 'once') return true;
  const weekday = weekdayOf(date);
  if (period === 'daily') return daily.mode === 'n_days' || (weekday !== 0 && weekday !== 6);
  if (period === 'weekly') return weekly.day?.includes(String(weekday)) ?? false;
  if (monthly.mode === 'day_month') return date.day === Number(monthly.day);
  const nth = Number(monthly.nth_day_of_month);
  if (monthly.day_of_month !== 'day') return date.day === nthWeekday(date, nth, Number(monthly.day_of_month));
  return date.day === (nth >= 5 ? lastOf(date) : nth);
}

const DAY_MS = 24 * 3600_000;
const dayNumber = ({ year, month, day }: CalendarDate) => Date.UTC(year, month - 1, day) / DAY_MS;
/** Weeks begin on Sunday. */
const weekNumber = (date: CalendarDate) => Math.floor((dayNumber(date) + 4) / 7);

/** Whether the series that begins on one day has a meeting on the other. */
function isInStep(
  { period, daily, weekly, monthly }: RecurringSettings,
  first: CalendarDate,
  date: CalendarDate,
) {
  if (period === 'daily')
    return daily.mode === 'weekday' || (dayNumber(date) - dayNumber(first)) % Number(daily.every) === 0;
  if (period === 'weekly') return (weekNumber(date) - weekNumber(first)) % Number(weekly.every) === 0;
  const months = (date.year - first.year) * 12 + date.month - first.month;
  return months % Number(monthly.mode === 'day_month' ? monthly.every_n_months : monthly.n_months) === 0;
}

/**
 * When the meetings of a series begin, until the given instant. They keep the hour of the day where the organizer is,
 * also when clocks change there. The first one counts whatever the pattern says. With `from`, a series without an end
 * leaves out those in between: it may have gone on for years.
 */
export function* occurrences(
  settings: RecurringSettings,
  start: number,
  timeZone: string,
  until: number,
  from = start,
): Generator<number> {
  yield start;
  if (settings.type === 'once') return;
  const zoned = fromAbsolute(start, timeZone);
  const [first, time] = [toCalendarDate(zoned), toTime(zoned)];
  let left =
    settings.ending.mode === 'none' ? Number.POSITIVE_INFINITY : Number(settings.ending.n_occurrences);
  const next = first.add({ days: 1 });
  const wanted = toCalendarDate(fromAbsolute(from, timeZone));
  const isEndless = left === Number.POSITIVE_INFINITY;
  const last = toCalendarDate(fromAbsolute(until, timeZone));
  for (
    let date = isEndless && wanted.compare(next) > 0 ? wanted : next;
    left > 1 && date.compare(last) <= 0;
    date = date.add({ days: 1 })
  ) {
    // asking a clock about a day takes far longer than counting days
    if (!fitsRecurrence(settings, date) || !isInStep(settings, first, date)) continue;
    const instant = toZoned(date, timeZone).set(time).toDate().getTime();
    if (instant > until) return;
    left--;
    yield instant;
  }
}

/** The same hour on the first day from then on, and from now on, that the series allows. */
export function firstFitting(
  settings: RecurringSettings,
  start: number,
  timeZone: string,
  now = Date.now(),
): number {
  const zoned = fromAbsolute(start, timeZone);
  const time = toTime(zoned);
  const at = (date: CalendarDate) => toZoned(date, timeZone).set(time).toDate().getTime();
  let date = toCalendarDate(fromAbsolute(Math.max(start, now), timeZone));
  while (at(date) < now || !fitsRecurrence(settings, date)) date = date.add({ days: 1 });
  return at(date);
}
