import type { ConfigType, Dayjs } from 'dayjs';
import {
  DEFAULT_DATE_TIME_FORMAT,
  DEFAULT_TIME_FORMAT_OPTIONS,
  type TimeFormatOptions,
  type TimeFormatSettings,
  usualTimeFormat,
} from '@/core/constants';
import { dayjs } from './dayjs';
import { ownTimeFormat } from './ownTimeFormat';
import { getZoneName, getZoneOffset } from './zoneOffsets';

/** An instant as callers have it; nothing means now. */
export type TimeInput = Dayjs | Date | number | string | null | undefined;
type Format = string | Partial<TimeFormatOptions> | null;
type Settings = Partial<TimeFormatSettings> | null;

const read = (instant: TimeInput): ConfigType =>
  instant === '' || instant == null ? Date.now() : typeof instant === 'string' ? new Date(instant) : instant;

/** "vendredi 1er janvier" where others write "Friday, January 1". */
const isFrench = () => dayjs.locale() === 'fr';

/** How the reader writes times. A form with the account at hand says so itself: it shows what isn't saved yet. */
const writtenBy = (settings: Settings | undefined) => ({
  ...usualTimeFormat(dayjs.locale()),
  ...(settings ?? ownTimeFormat()),
});

export function getTimeFormat(options?: Partial<TimeFormatOptions> | null, settings?: Settings): string {
  const wanted = { ...DEFAULT_TIME_FORMAT_OPTIONS, ...options };
  const written = writtenBy(settings);
  const day: string[] = [];
  if (wanted.weekday) day.push(wanted.abbreviate ? 'ddd' : 'dddd');
  if (wanted.date) {
    const date = written.md_format.replace('M', wanted.abbreviate ? 'MMM' : 'MMMM');
    day.push(wanted.year ? `${date}${written.md_y_comma ? ',' : ''} YYYY` : date);
  }
  const parts = day.length ? [day.join(isFrench() ? ' ' : ', ')] : [];
  if (wanted.time) {
    const time = written.time_24hr ? `HH${written.hm_separator}mm` : `h${written.hm_separator}mm A`;
    parts.push(wanted.timeZone ? `${time} z` : time);
  }
  return parts.join(', ');
}

/** A pattern is written as English has it: "MMM D YYYY h:mm A" is "D. MMM YYYY HH:mm" in German. */
function asWritten(pattern: string, settings: Settings | undefined): string {
  const { time_24hr, hm_separator, md_format, md_y_comma } = writtenBy(settings);
  const date = (month: string) => md_format.replace('M', month);
  // What the date library has for a language is right, but for French, and for people with a form of their own.
  const isOwn = isFrench() || ownTimeFormat() !== undefined;
  return pattern
    .replace(/^LL$/, isOwn ? `${date('MMMM')}${md_y_comma ? ',' : ''} YYYY` : 'LL')
    .replace(/(MMMM?) D\b/, (_, month) => date(month))
    .replace(/^dddd, /, isFrench() ? 'dddd ' : 'dddd, ')
    .replace(/\bh:mm A/, time_24hr ? `HH${hm_separator}mm` : `h${hm_separator}mm A`);
}

/** "1 de enero de 2027" is Spanish where others write "1 January 2027". */
const withPrepositions = (pattern: string) =>
  dayjs.locale() === 'es'
    ? pattern.replace(/\bD MMMM\b( YYYY)?/, (_, year) => `D [de] MMMM${year ? ' [de] YYYY' : ''}`)
    : pattern;

/**
 * An instant as text in a zone. The clock's reading is worked out here and written as if it were UTC: the date
 * library passes it through the device's own clock, which loses an hour on the night that clock skips one.
 */
export function getTime(
  instant?: TimeInput,
  format?: Format,
  zone: string | null = null,
  settings?: Settings,
): string {
  const time = dayjs(read(instant));
  if (!time.isValid()) return time.format();
  const pattern =
    format && typeof format === 'object'
      ? getTimeFormat(format, settings)
      : asWritten(format || DEFAULT_DATE_TIME_FORMAT, settings);
  const offset = getZoneOffset(time.valueOf(), zone);
  const sign = offset < 0 ? '-' : '+';
  const hours = String(Math.floor(Math.abs(offset) / 60)).padStart(2, '0');
  const minutes = String(Math.abs(offset) % 60).padStart(2, '0');
  const zoned = withPrepositions(pattern).replace(/\[[^\]]*\]|zzz|z|ZZ|Z/g, (token) => {
    if (token === 'z' || token === 'zzz')
      return `[${getZoneName(time.valueOf(), zone, token === 'z' ? 'short' : 'long')}]`;
    return token[0] === '[' ? token : `[${sign}${hours}${token === 'Z' ? ':' : ''}${minutes}]`;
  });
  const local = dayjs.utc(time.valueOf() + offset * 60_000);
  const isFirst = isFrench() && local.date() === 1;
  return local.format(isFirst ? zoned.replace(/\bD(?= MMM)/, '[1er]') : zoned);
}

export function getTimesInZones(
  instant?: TimeInput,
  format?: Format,
  zone?: string | null,
  settings?: Settings,
) {
  const localTime = getTime(instant, format, null, settings);
  return { localTime, zoneTime: zone ? getTime(instant, format, zone, settings) : localTime };
}

export const getRelativeTime = (instant?: TimeInput, withoutSuffix = false): string =>
  dayjs(read(instant)).fromNow(withoutSuffix);
