/** The month of an instant as people in that time zone see it, counted from the year 0. */
export function monthOf(instant: string | number, timeZone: string): number {
  const parts = new Intl.DateTimeFormat('en', { timeZone, year: 'numeric', month: 'numeric' }).formatToParts(
    new Date(instant),
  );
  const read = (type: string) => Number(parts.find((part) => part.type === type)?.value);
  return read('year') * 12 + read('month') - 1;
}

/** How many months lie between now and the instant: 0 in the same month. */
export const monthsAhead = (instant: string | number, timeZone: string, now = Date.now()) =>
  monthOf(instant, timeZone) - monthOf(now, timeZone);
