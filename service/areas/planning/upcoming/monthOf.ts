import { memoize } from 'es-toolkit';

/** Making a formatter costs 25 times as much as using it. */
const formatOf = memoize(
  (timeZone: string) => new Intl.DateTimeFormat('en', { timeZone, year: 'numeric', month: 'numeric' }),
);

const MOST = 50_000;
const months = new Map<string, number>();

/** The month of an instant as people in that time zone see it, counted from the year 0. */
function monthOf(instant: string | number, timeZone: string): number {
  const key = `${timeZone} ${instant}`;
  const known = months.get(key);
  if (known !== undefined) return known;
  const parts = formatOf(timeZone).formatToParts(new Date(instant));
  const read = (type: string) => Number(parts.find((part) => part.type === type)?.value);
  const month = read('year') * 12 + read('month') - 1;
  if (months.size > MOST) months.clear();
  months.set(key, month);
  return month;
}

const MINUTE = 60_000;

/** How many months lie between now and the instant: 0 in the same month. */
export const monthsAhead = (instant: string | number, timeZone: string, now = Date.now()) =>
  monthOf(instant, timeZone) - monthOf(now - (now % MINUTE), timeZone);
