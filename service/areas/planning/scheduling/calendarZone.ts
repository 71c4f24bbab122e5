import { fromAbsolute } from '@internationalized/date';
import { groupBy, memoize } from 'es-toolkit';
import ICAL from 'ical.js';
import { type ClockChange, clockChanges } from '../../../ground/clocks';

const MINUTE_MS = 60_000;
const DAY_MS = 24 * 60 * MINUTE_MS;
const WEEK_MS = 7 * DAY_MS;
/** How many years ahead calendars are told when clocks change, where no rule says it. Nobody knows it for longer. */
const YEARS = 10;
const DAYS = ['SU', 'MO', 'TU', 'WE', 'TH', 'FR', 'SA'];

/** "The last Sunday in March": what holds for such a change in all the years. */
function ruleOf(changes: readonly ClockChange[]): string | undefined {
  const clocks = changes.map(({ at, from }) => new Date(at + from));
  const isSame = (read: (clock: Date) => number) => new Set(clocks.map(read)).size === 1;
  const nth = (clock: Date) => Math.ceil(clock.getUTCDate() / 7);
  const isLast = (clock: Date) => new Date(clock.getTime() + WEEK_MS).getUTCMonth() !== clock.getUTCMonth();
  const [first] = clocks;
  if (
    !first ||
    clocks.length < YEARS ||
    !isSame((clock) => clock.getUTCMonth()) ||
    !isSame((clock) => clock.getUTCDay()) ||
    !isSame((clock) => clock.getTime() % DAY_MS)
  )
    return undefined;
  if (!isSame(nth) && !clocks.every(isLast)) return undefined;
  const day = `${isSame(nth) ? nth(first) : -1}${DAYS[first.getUTCDay()]}`;
  return `FREQ=YEARLY;BYMONTH=${first.getUTCMonth() + 1};BYDAY=${day}`;
}

const compact = (clock: number) => new Date(clock).toISOString().replace(/[-:]|\..*/g, '');
const offsetText = (offset: number) => `${offset < 0 ? '-' : '+'}${compact(Math.abs(offset)).slice(9, 13)}`;

/**
 * A time zone as calendar files describe it, from the given year on. It says what everything else here goes by: the
 * rules that this program knows, of which governments make others each year.
 */
export const calendarZone = memoize((key: string): ICAL.Timezone => {
  const [timeZone = '', year] = key.split(' ');
  const first = Date.UTC(Number(year) - 1, 0, 1);
  const changes = clockChanges(timeZone, first, Date.UTC(Number(year) - 1 + YEARS, 0, 1));
  const { offset } = fromAbsolute(first, timeZone);
  const usual = Math.min(offset, ...changes.map(({ to }) => to));
  const part = ({ at, from, to }: ClockChange, rule?: string) => {
    const name = to > usual ? 'DAYLIGHT' : 'STANDARD';
    return [
      `BEGIN:${name}`,
      `TZOFFSETFROM:${offsetText(from)}`,
      `TZOFFSETTO:${offsetText(to)}`,
      `DTSTART:${compact(at + from)}`,
      ...(rule ? [`RRULE:${rule}`] : []),
      `END:${name}`,
    ];
  };
  const parts = Object.values(groupBy(changes, ({ from, to }) => `${from} ${to}`)).flatMap((alike) => {
    const rule = ruleOf(alike);
    return rule ? part(alike[0]!, rule) : alike.flatMap((change) => part(change));
  });
  const lines = [
    'BEGIN:VTIMEZONE',
    `TZID:${timeZone}`,
    ...part({ at: first, from: offset, to: offset }),
    ...parts,
    'END:VTIMEZONE',
  ];
  return new ICAL.Timezone(new ICAL.Component(ICAL.parse(lines.join('\r\n'))));
});
