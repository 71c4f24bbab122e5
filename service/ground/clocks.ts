import { CalendarDate, fromAbsolute, toZoned } from '@internationalized/date';

const MINUTE_MS = 60_000;
const WEEK_MS = 7 * 24 * 60 * MINUTE_MS;

/** A moment at which clocks change, with how far they are ahead of UTC before and after it. */
export interface ClockChange {
  at: number;
  from: number;
  to: number;
}

export function clockChanges(timeZone: string, since: number, last: number): ClockChange[] {
  const first = since - (since % MINUTE_MS);
  const offsetAt = (instant: number) => fromAbsolute(instant, timeZone).offset;
  const changes: ClockChange[] = [];
  let from = offsetAt(first);
  for (let week = first; week < last; week += WEEK_MS) {
    const to = offsetAt(week + WEEK_MS);
    if (to === from) continue;
    let [before, at] = [week, week + WEEK_MS];
    while (at - before > MINUTE_MS) {
      const middle = before + Math.floor((at - before) / 2 / MINUTE_MS) * MINUTE_MS;
      if (offsetAt(middle) === from) before = middle;
      else at = middle;
    }
    changes.push({ at, from, to });
    from = to;
  }
  return changes;
}

/** The first moment of a day that people write as "January 31, 2027", or of one after it. Nothing where it is no day. */
export function startOfDay(written: string, timeZone: string, after = 0): string | undefined {
  const day = new Date(`${written} GMT`);
  if (Number.isNaN(day.getTime())) return undefined;
  const date = new CalendarDate(day.getUTCFullYear(), day.getUTCMonth() + 1, day.getUTCDate());
  return toZoned(date.add({ days: after }), timeZone)
    .toDate()
    .toISOString();
}

/** A moment as the clocks there show it, for programs too: "2027-01-31T09:30:00+11:00". */
export const onClock = (time: string, timeZone: string) =>
  timeZone === 'UTC' ? time : fromAbsolute(Date.parse(time), timeZone).toString().replace(/\[.*$/, '');
