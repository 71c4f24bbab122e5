/*
 * Reads the files that `calendarFile` writes with a calendar library, and compares what it finds
 * with what went in. For series, the days that ical.js works out from the file must be those that
 * `occurrences` gives for the same settings. The other tests look at a single meeting and at texts
 * that could break the format.
 */
import { fromAbsolute } from '@internationalized/date';
import ICAL from 'ical.js';
import { expect, it } from 'vitest';
import { occurrences } from '../../../../src/scheduling/recurrence/occurrences';
import {
  DEFAULT_RECURRING_SETTINGS as once,
  type RecurringSettings,
} from '../../../../src/scheduling/recurrence/RecurringSettings';
import { calendarFile } from './calendarFile';

const { monthly } = once;
/**
 * Only the top level is filled in from the defaults. A nested part replaces the whole default,
 * which is why the cases below spread `monthly` themselves.
 */
const series = (parts: Partial<RecurringSettings>): RecurringSettings => ({
  ...once,
  type: 'recurring',
  ...parts,
});
const times = (n: string) => ({ ...once.ending, mode: 'n_occurrences' as const, n_occurrences: n });

/**
 * The subject has 136 characters with semicolons, commas, quotes and line breaks, so it must be
 * both escaped and folded. The names carry a comma and quotes, which matter in parameters.
 */
const event = (start: number, recurring?: RecurringSettings) => ({
  uid: 'one@velmora.example',
  sequence: 2,
  subject: 'Prices; plans, "and" more\nof them '.repeat(4),
  text: 'Join here:\nhttps://velmora.example/conf/call/1',
  url: 'https://velmora.example/conf/call/1',
  start,
  end: start + 45 * 60_000,
  organizer: { name: 'Berg, Hanna', email: 'hanna@northwind.example' },
  guest: { name: 'Leila "Lee" Haddad', email: 'leila@northwind.example' },
  timeZone: 'America/New_York',
  recurring,
});

// Each case has a title, the first start in UTC, the pattern and perhaps a zone. The first begins
// at 14:00 UTC, 9:00 in New York; from March 14 on, 9:00 there is 13:00 UTC. The one on two days
// begins at 22:30 on March 10 by the clock there, though UTC already has March 11.
it.each<[string, string, RecurringSettings, string?]>([
  // clocks change on March 14
  ['each day', '2027-03-12T14:00Z', series({ ending: times('5') })],
  ['each working day', '2027-03-12T14:00Z', series({ daily: { every: '1', mode: 'weekday' } })],
  ['every third day', '2027-10-30T14:00Z', series({ daily: { every: '3', mode: 'n_days' } })],
  [
    'every second week on two days',
    '2027-03-11T03:30Z',
    series({ period: 'weekly', weekly: { every: '2', day: ['0', '3'] }, ending: times('7') }),
  ],
  ['on the 31st', '2027-01-31T15:00Z', series({ period: 'monthly', monthly: { ...monthly, day: '31' } })],
  [
    'on the last Friday of every other month',
    '2027-01-29T15:00Z',
    series({
      period: 'monthly',
      monthly: { ...monthly, mode: 'month_day', nth_day_of_month: '5', day_of_month: '5', n_months: '2' },
    }),
  ],
  [
    'on the last day of the month',
    '2027-01-31T15:00Z',
    series({ period: 'monthly', monthly: { ...monthly, mode: 'month_day', nth_day_of_month: '5' } }),
  ],
  ['where clocks change the other way round', '2027-01-10T23:00Z', series({}), 'Australia/Sydney'],
  ['where the moon changes the clocks', '2027-01-10T09:00Z', series({}), 'Africa/Casablanca'],
  ['where clocks changed until lately', '2027-01-10T12:00Z', series({}), 'America/Sao_Paulo'],
  ['where a browser has an older name for the zone', '2027-01-10T12:00Z', series({}), 'America/Buenos_Aires'],
])('tells calendars the very days of a series: %s', (_, from, recurring, timeZone = 'America/New_York') => {
  const start = Date.parse(from);
  // Both sides stop 300 days after the start, so that a pattern without an end can be compared
  // too.
  const until = start + 300 * 24 * 3600_000;
  const file = calendarFile({ ...event(start, recurring), timeZone }, 'request');
  // calendars that know the zone read nothing but the clock
  const { year, month, day, hour } = fromAbsolute(start, timeZone);
  // For March 12, 2027, at 9:00 this gives 20270312 and "09". Minutes are left out, as the text is
  // only matched up to the hour.
  const [date, time] = [year * 10_000 + month * 100 + day, String(hour).padStart(2, '0')];
  expect(file).toContain(`DTSTART;TZID=${timeZone}:${date}T${time}`);
  const calendar = new ICAL.Component(ICAL.parse(file));
  // The zone is built from the file's own rules, so that a mistake in them shows as a wrong
  // instant.
  const zone = new ICAL.Timezone(calendar.getFirstSubcomponent('vtimezone')!);
  const entry = new ICAL.Event(calendar.getFirstSubcomponent('vevent')!);
  const read: number[] = [];
  const iterator = entry.iterator();
  for (let next = iterator.next(); next; next = iterator.next()) {
    next.zone = zone;
    // The library counts seconds, `occurrences` milliseconds.
    const instant = next.toUnixTime() * 1000;
    if (instant > until) break;
    read.push(instant);
  }
  const days = [...occurrences(recurring, start, timeZone, until)];
  expect(read).toEqual(days);
  // a series that has gone on for long is read from today on
  const today = start + 100 * 24 * 3600_000;
  // Beginning late must not shift the pattern or its count: of five daily meetings, none is left
  // after 100 days. Days before today are filtered out of both lists.
  const later = [...occurrences(recurring, start, timeZone, until, today)];
  expect(later.filter((day) => day >= today)).toEqual(days.filter((day) => day >= today));
});

it('writes a single meeting as a moment, and whatever people type as text', () => {
  const file = calendarFile(event(Date.parse('2027-03-12T14:00Z')), 'publish');
  // The format limits lines to 75 bytes, not characters, without the line break.
  expect(file.split('\r\n').every((line) => Buffer.byteLength(line) <= 75)).toBe(true);
  const entry = new ICAL.Component(ICAL.parse(file)).getFirstSubcomponent('vevent')!;
  expect(file).toContain('DTSTART:20270312T140000Z');
  expect(entry.getFirstPropertyValue('summary')).toBe(event(0).subject);
  expect(entry.getFirstProperty('organizer')?.getFirstParameter('cn')).toBe('Berg, Hanna');
  // The event has a guest, but a published file names none.
  expect(entry.getFirstProperty('attendee')).toBeNull();
});

it('lets no text end a line of the file', () => {
  // The lone carriage return would begin a line with a second attendee for any reader that takes
  // it as a line's end.
  const odd = 'Bring\rATTENDEE:mailto:eve@x.example\u0000';
  const file = calendarFile(
    { ...event(0), subject: odd, text: odd, guest: { name: odd, email: 'lee@x.example' } },
    'request',
  );
  // Splits at lone carriage returns too, so that only the real guest's line may be found.
  expect(file.split(/[\r\n]+/).filter((line) => line.startsWith('ATTENDEE'))).toHaveLength(1);
  expect(file.replaceAll('\r\n', '')).not.toMatch(/\p{Cc}/u);
});
