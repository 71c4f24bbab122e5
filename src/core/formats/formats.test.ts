/*
 * Runs the formatting functions through the folder's index and compares whole texts. The results
 * hang on state outside the calls: the date library's locale, the reader's own format, the
 * language on screen, the `TZ` variable and the system clock. A test that changes one of these
 * puts it back at its end, because the tests after it count on English and the usual format.
 */
import { describe, expect, it, vi } from 'vitest';
import { DATE_TIME_ZONE_FORMAT, TIME_ONLY } from '@/core/constants';
import { setDateLanguage } from './dateLanguage';
import {
  compareNames,
  dayjs,
  formatTimer,
  getTime,
  getTimeFormat,
  getTimesInZones,
  getTimezoneName,
  secondsToTime,
  setOwnTimeFormat,
} from './index';
import 'dayjs/locale/de';
import 'dayjs/locale/es';
import 'dayjs/locale/fr';

/**
 * A Friday in northern winter: 7:00 in New York, 13:00 in Berlin, 21:00 in Tokyo.
 */
const noon = Date.UTC(2027, 0, 1, 12);

describe('times as text', () => {
  it('builds the pattern from what is wanted and how the account writes times', () => {
    // `md_y_comma` is left out here, so the comma before the year comes from the usual English
    // format.
    const european = { time_24hr: true, hm_separator: '.', md_format: 'D M' };
    expect(getTimeFormat({ ...TIME_ONLY, abbreviate: true })).toBe('h:mm A');
    expect([getTimeFormat(), getTimeFormat({ weekday: false }, european)]).toEqual([
      'dddd, MMMM D, YYYY, h:mm A z',
      'D MMMM, YYYY, HH.mm z',
    ]);
  });

  // St. John's is 210 minutes behind UTC, hence "-03:30" for Z and "-0330" for ZZ, while the
  // bracketed z stays a letter. A zone that doesn't exist gives the device's own time, so that row
  // works out its expected text without a zone.
  it.each([
    [noon, null, 'America/New_York', 'Friday, January 1 2027 7:00 AM EST'],
    ['2027-01-01T12:00:00Z', { weekday: false, timeZone: false }, 'Asia/Kolkata', 'January 1, 2027, 5:30 PM'],
    [dayjs(noon), 'LL HH:mm [z] Z ZZ', 'America/St_Johns', 'January 1, 2027 08:30 z -03:30 -0330'],
    [new Date(noon), 'HH:mm', 'Mars/Olympus', getTime(noon, 'HH:mm')],
    ['no time', null, 'UTC', 'Invalid Date'],
  ])('writes %s', (instant, format, zone, text) => expect(getTime(instant, format, zone)).toBe(text));

  it('keeps the hour that the device itself skips', () => {
    // New York's clocks jump from 2:00 to 3:00 on this date, so Berlin's 02:30 is a reading that
    // the device never shows.
    vi.stubEnv('TZ', 'America/New_York');
    expect(getTime('2027-03-14T01:30:00Z', 'HH:mm', 'Europe/Berlin')).toBe('02:30');
    vi.unstubAllEnvs();
  });

  it('follows a device that travels', () => {
    // Without a zone, formatters are kept under the device's offsets in January and July:
    // "300,240" for New York and "-540,-540" for Tokyo. The second call therefore can't pick up
    // the first one's formatter.
    const hours = ['America/New_York', 'Asia/Tokyo'].map((zone) => {
      vi.stubEnv('TZ', zone);
      return getTime(noon, 'HH:mm');
    });
    vi.unstubAllEnvs();
    expect(hours).toEqual(['07:00', '21:00']);
  });

  it('speaks the language in use', () => {
    dayjs.locale('de');
    expect(getTimesInZones(noon, 'dddd, D. MMMM H:mm z', 'Europe/Berlin').zoneTime).toBe(
      'Freitag, 1. Januar 13:00 MEZ',
    );
    // Whoever has chosen nothing reads times as they are written there.
    expect(getTime(noon, DATE_TIME_ZONE_FORMAT, 'UTC')).toBe('1. Jan. 2027 12:00 UTC');
    expect(getTime(noon, { timeZone: false }, 'UTC')).toBe('Freitag, 1. Januar 2027, 12:00');
    // Settings that are passed in override the German habits, but the names of days and months
    // stay German.
    const american = { time_24hr: false, md_format: 'M D', md_y_comma: true };
    expect(getTime(noon, { timeZone: false }, 'UTC', american)).toBe('Freitag, Januar 1, 2027, 12:00 PM');
    dayjs.locale('fr');
    // Only the first of a month becomes "1er"; a day later the plain number stands.
    const [first, second] = [noon, noon + 86_400_000].map((day) => getTime(day, { timeZone: false }, 'UTC'));
    expect(first).toBe('vendredi 1er janvier 2027, 12:00');
    expect(second).toBe('samedi 2 janvier 2027, 12:00');
    expect(getTime(noon, null, 'UTC')).toBe('vendredi 1er janvier 2027 12:00 UTC');
    // "LL" is spelled out for French before the "1er" step, which needs to find a D in the
    // pattern.
    expect(getTime(noon, 'LL', 'UTC')).toBe('1er janvier 2027');
    dayjs.locale('es');
    expect(getTime(noon, { timeZone: false }, 'UTC')).toBe('viernes, 1 de enero de 2027, 12:00');
    // "de" is put in beside full month names only, so the abbreviated form goes without.
    expect(getTime(noon, { timeZone: false, abbreviate: true }, 'UTC')).toBe('vie., 1 ene 2027, 12:00');
    dayjs.locale('en');
  });

  it('writes like its reader, also where a list has no account at hand', () => {
    const times = () => [
      getTime(noon, DATE_TIME_ZONE_FORMAT, 'UTC'),
      getTime(noon, 'LL', 'UTC'),
      getTime(noon, TIME_ONLY, 'UTC'),
    ];
    // The brackets keep the h a plain letter; bare, it would be read as the hour.
    setOwnTimeFormat({ time_24hr: true, hm_separator: ' [h] ', md_format: 'D M', md_y_comma: false });
    expect(times()).toEqual(['1 Jan 2027 12 h 00 UTC', '1 January 2027', '12 h 00']);
    // Settings given with the call replace the reader's own as a whole; the two aren't merged.
    expect(getTime(noon, TIME_ONLY, 'UTC', { time_24hr: false, hm_separator: '.' })).toBe('12.00 PM');
    setOwnTimeFormat(undefined);
    expect(times()).toEqual(['Jan 1 2027 12:00 PM UTC', 'January 1, 2027', '12:00 PM']);
  });

  it('names a zone, or gives its id', () => {
    expect(['Asia/Tokyo', 'Mars/Olympus'].map(getTimezoneName)).toEqual([
      'Japan Standard Time',
      'Mars/Olympus',
    ]);
  });
});

it('counts like a clock', () => {
  // 3725 is 1 h, 2 min and 5 s. 90,000 loses a day of 86,400 and leaves 3600, so it reads like one
  // hour.
  expect([59, 65, 3600, 3725, 90_000].map((seconds) => secondsToTime(seconds))).toEqual([
    '0:59',
    '1:05',
    '1:00:00',
    '1:02:05',
    '1:00:00',
  ]);
  // The clock stands still at noon, so 90,061 s ago is exactly 25:01:01. A start in the future or
  // none at all gives 00:00.
  vi.useFakeTimers({ now: noon });
  expect([noon - 65_000, noon - 90_061_000, noon + 1000, undefined].map(formatTimer)).toEqual([
    '01:05',
    '25:01:01',
    '00:00',
    '00:00',
  ]);
  vi.useRealTimers();
});

it('sorts names as the language on screen does', () => {
  const names = ['Zoe', 'Ärzte', 'Raum 10', 'ana', 'Raum 9', 'Bau', 'ñandú', 'nube'];
  expect(names.toSorted(compareNames).join()).toBe('ana,Ärzte,Bau,ñandú,nube,Raum 9,Raum 10,Zoe');
  // Spanish has ñ as a letter of its own after n, so "nube" moves before "ñandú". The change of
  // language also makes `compareNames` replace the collator it holds.
  setDateLanguage('es');
  expect(names.toSorted(compareNames).join()).toBe('ana,Ärzte,Bau,nube,ñandú,Raum 9,Raum 10,Zoe');
  setDateLanguage('en');
});
