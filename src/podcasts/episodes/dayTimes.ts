const QUARTER_MS = 15 * 60_000;

/**
 * The quarter hours of a day ("2027-01-31") on the device's clock, as instants: a day on which clocks change has 92 or
 * 100 of them, and the second 1:30 is another one than the first.
 */
export function quartersOf(day: string): readonly number[] {
  const [year = 0, month = 1, date = 1] = day.split('-').map(Number);
  const end = new Date(year, month - 1, date + 1).getTime();
  const quarters: number[] = [];
  for (let time = new Date(year, month - 1, date).getTime(); time < end; time += QUARTER_MS)
    quarters.push(time);
  return quarters;
}

export const quarterOf = (time: number) => Math.floor(time / QUARTER_MS) * QUARTER_MS;

/** The same hour and minute on another day. */
export function onDay(time: number, day: string): number {
  const clock = new Date(time);
  const [year = 0, month = 1, date = 1] = day.split('-').map(Number);
  return new Date(year, month - 1, date, clock.getHours(), clock.getMinutes()).getTime();
}
