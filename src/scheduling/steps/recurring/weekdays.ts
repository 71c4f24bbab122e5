/** By their numbers: Sunday is "0". */
export const WEEKDAYS = [
  'schedule.recurring.sunday',
  'schedule.recurring.monday',
  'schedule.recurring.tuesday',
  'schedule.recurring.wednesday',
  'schedule.recurring.thursday',
  'schedule.recurring.friday',
  'schedule.recurring.saturday',
] as const;
