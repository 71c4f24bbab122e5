import { describe, expect, it, vi } from 'vitest';
import { DATE_TIME_ZONE_FORMAT, TIME_ONLY } from '@/core/constants';
import {
  dayjs,
  formatTimer,
  getTime,
  getTimeFormat,
  getTimesInZones,
  getTimezoneName,
  secondsToTime,
} from './index';
import 'dayjs/locale/de';
import 'dayjs/locale/es';
import 'dayjs/locale/fr';

const noon = Date.UTC(2027, 0, 1, 12);

describe('times as text', () => {
  it('builds the pattern from what is wanted and how the account writes times', () => {
    const european = { time_24hr: true, hm_separator: '.', md_format: 'D M' };
    expect(getTimeFormat({ ...TIME_ONLY, abbreviate: true })).toBe('h:mm A');
    expect([getTimeFormat(), getTimeFormat({ weekday: false }, european)]).toEqual([
      'dddd, MMMM D, YYYY, h:mm A z',
      'D MMMM, YYYY, HH.mm z',
    ]);
  });

  it.each([
    [noon, null, 'America/New_York', 'Friday, January 1 2027 7:00 AM EST'],
    ['2027-01-01T12:00:00Z', { weekday: false, timeZone: false }, 'Asia/Kolkata', 'January 1, 2027, 5:30 PM'],
    [dayjs(noon), 'LL HH:mm [z] Z ZZ', 'America/St_Johns', 'January 1, 2027 08:30 z -03:30 -0330'],
    [new Date(noon), 'HH:mm', 'Mars/Olympus', getTime(noon, 'HH:mm')],
    ['no time', null, 'UTC', 'Invalid Date'],
  ])('writes %s', (instant, format, zone, text) => expect(getTime(instant, format, zone)).toBe(text));

  it('keeps the hour that the device itself skips', () => {
    vi.stubEnv('TZ', 'America/New_York');
    expect(getTime('2027-03-14T01:30:00Z', 'HH:mm', 'Europe/Berlin')).toBe('02:30');
    vi.unstubAllEnvs();
  });

  it('speaks the language in use', () => {
    dayjs.locale('de');
    expect(getTimesInZones(noon, 'dddd, D. MMMM H:mm z', 'Europe/Berlin').zoneTime).toBe(
      'Freitag, 1. Januar 13:00 MEZ',
    );
    // Whoever has chosen nothing reads times as they are written there.
    expect(getTime(noon, DATE_TIME_ZONE_FORMAT, 'UTC')).toBe('1. Jan. 2027 12:00 UTC');
    expect(getTime(noon, { timeZone: false }, 'UTC')).toBe('Freitag, 1. Januar 2027, 12:00');
    const american = { time_24hr: false, md_format: 'M D', md_y_comma: true };
    expect(getTime(noon, { timeZone: false }, 'UTC', american)).toBe('Freitag, Januar 1, 2027, 12:00 PM');
    dayjs.locale('fr');
    const [first, second] = [noon, noon + 86_400_000].map((day) => getTime(day, { timeZone: false }, 'UTC'));
    expect(first).toBe('vendredi 1er janvier 2027, 12:00');
    expect(second).toBe('samedi 2 janvier 2027, 12:00');
    expect(getTime(noon, null, 'UTC')).toBe('vendredi 1er janvier 2027 12:00 UTC');
    expect(getTime(noon, 'LL', 'UTC')).toBe('1er janvier 2027');
    dayjs.locale('es');
    expect(getTime(noon, { timeZone: false }, 'UTC')).toBe('viernes, 1 de enero de 2027, 12:00');
    expect(getTime(noon, { timeZone: false, abbreviate: true }, 'UTC')).toBe('vie., 1 ene 2027, 12:00');
    dayjs.locale('en');
  });

  it('names a zone, or gives its id', () => {
    expect(['Asia/Tokyo', 'Mars/Olympus'].map(getTimezoneName)).toEqual([
      'Japan Standard Time',
      'Mars/Olympus',
    ]);
  });
});

it('counts like a clock', () => {
  expect([59, 65, 3600, 3725, 90_000].map((seconds) => secondsToTime(seconds))).toEqual([
    '0:59',
    '1:05',
    '1:00:00',
    '1:02:05',
    '1:00:00',
  ]);
  vi.useFakeTimers({ now: noon });
  expect([noon - 65_000, noon - 90_061_000, noon + 1000, undefined].map(formatTimer)).toEqual([
    '01:05',
    '25:01:01',
    '00:00',
    '00:00',
  ]);
  vi.useRealTimers();
});
