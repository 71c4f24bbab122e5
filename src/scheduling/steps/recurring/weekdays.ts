import { CalendarDate, getDayOfWeek } from '@internationalized/date';

/** Texts in the order of the weekdays' numbers: Sunday is "0". */
export const WEEKDAYS = [
  'schedule.recurring.sunday',
  'schedule.recurring.monday',
  'schedule.recurring.tuesday',
  'schedule.recurring.wednesday',
  'schedule.recurring.thursday',
  'schedule.recurring.friday',
  'schedule.recurring.saturday',
] as const;

/** The numbers of the days in the order of the calendar beside them: two of them begin with the same letter. */
export function weekIn(locale: string): number[] {
  const sunday = getDayOfWeek(new CalendarDate(2023, 1, 1), locale);
  return WEEKDAYS.map((_, place) => (place + 7 - sunday) % 7);
}
