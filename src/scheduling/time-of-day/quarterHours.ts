import { type CalendarDate, toZoned } from '@internationalized/date';

const QUARTER_MS = 15 * 60_000;

const startOf = (day: CalendarDate, timeZone: string) => toZoned(day, timeZone).toDate().getTime();

/**
 * Every quarter hour of a day as moments: 96 of them, fewer or more on the days when clocks change there. An hour that
 * comes twice is there twice.
 */
export function quarterHours(day: CalendarDate, timeZone: string): number[] {
  const [start, end] = [startOf(day, timeZone), startOf(day.add({ days: 1 }), timeZone)];
  return Array.from(
    { length: Math.round((end - start) / QUARTER_MS) },
    (_, place) => start + place * QUARTER_MS,
  );
}
