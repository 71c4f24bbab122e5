import { memoize } from 'es-toolkit';
import type { RecurringSettings } from '../../../../src/scheduling/recurrence/RecurringSettings';
import type { Language } from '../../../mails';
import type { Words } from '../../../mails/Words';
import type { Account } from '../../people/accounts/Account';
import type { Event } from './invitations';

/** Making these costs far more than using them, and an invitation goes to hundreds of people. */
const formatsOf = memoize((key: string) => {
  const [language, clock, timeZone] = key.split(' ');
  const time = { hour: 'numeric', minute: '2-digit', hour12: clock === '12', timeZone } as const;
  return {
    day: new Intl.DateTimeFormat(language, { dateStyle: 'full', timeZone }),
    time: new Intl.DateTimeFormat(language, time),
    zoned: new Intl.DateTimeFormat(language, { ...time, timeZoneName: 'short' }),
  };
});

const HALF_YEAR_MS = 182 * 24 * 3600_000;

/** Whether two clocks say the same then and in the other half of the year: some change with the seasons. */
const isSameClock = (one: string, other: string, start: number) =>
  [start, start + HALF_YEAR_MS].every((time) => {
    const [here, there] = [one, other].map((timeZone) => {
      const { day, time: clock } = formatsOf(`en 24 ${timeZone}`);
      return `${day.format(time)} ${clock.format(time)}`;
    });
    return here === there;
  });

/**
 * The meeting's time, on the clock of the person who reads it. A series keeps its days and hours on the clock where it
 * was planned: it is told by that one as a whole, and after it when the next meeting is for the reader, if that differs.
 * A series that is off has no next one.
 */
export function timeText(
  { recurring, meeting, exceptions, isOff, ...event }: Event,
  reader: Account | undefined,
  language: Language,
  words: Words,
) {
  const { next: start = event.start } = event;
  const end = start + event.end - event.start;
  const planned = meeting.plan.time_zone;
  const own = reader?.person.time_zone ?? planned;
  // A guest has set no clock: theirs is the one that people of their language read.
  const is24 = reader ? reader.time_display === '24hr' : language !== 'en';
  const on = (timeZone: string, at = { start, end }) => {
    const { day, time, zoned } = formatsOf(`${language} ${is24 ? '24' : '12'} ${timeZone}`);
    return `${day.format(at.start)}, ${words.fromTo(time.format(at.start), zoned.format(at.end))}`;
  };
  if (!recurring) return on(own);
  if (isOff) return `${on(own)}\n${words.allOff}`;
  const lines = [on(planned), repeats(recurring, language, words)];
  const moved = exceptions?.changed.find(({ occurrence }) => occurrence === start);
  if (moved) lines.push(words.nextMoved(on(own, moved)));
  else if (!isSameClock(own, planned, start)) lines.push(words.nextForYou(on(own)));
  return lines.join('\n');
}

/** A day of the week as series count them: "0" is Sunday. */
function weekday(day: string, language: Language): string | undefined {
  if (!/^[0-6]$/.test(day)) return undefined;
  const sunday = Date.UTC(2023, 0, 1);
  return new Date(sunday + Number(day) * 86_400_000).toLocaleDateString(language, {
    weekday: 'long',
    timeZone: 'UTC',
  });
}

/** How a series is repeated, in words. */
function repeats(
  { period, daily, weekly, monthly, ending }: RecurringSettings,
  language: Language,
  words: Words,
): string {
  const patterns = {
    daily: () => (daily.mode === 'weekday' ? words.onWorkdays : words.everyDays(Number(daily.every))),
    weekly: () =>
      words.everyWeeks(
        Number(weekly.every),
        new Intl.ListFormat(language).format(
          (weekly.day ?? []).flatMap((day) => weekday(day, language) ?? []),
        ),
      ),
    monthly: () =>
      monthly.mode === 'day_month'
        ? words.everyMonths(Number(monthly.every_n_months), Number(monthly.day))
        : words.everyMonthsOn(
            Number(monthly.n_months),
            Number(monthly.nth_day_of_month) - 1,
            weekday(monthly.day_of_month, language),
          ),
  };
  return words.repeats(patterns[period](), ending.mode === 'none' ? undefined : Number(ending.n_occurrences));
}
