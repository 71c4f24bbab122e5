import { dayjs } from './dayjs';
import { deviceClock } from './deviceZone';

/** Formatters by their locale, kind and zone: making one is slow. */
const formatters = new Map<string, Intl.DateTimeFormat>();

function formatter(locale: string, timeZoneName: 'longOffset' | 'short' | 'long', zone: string | null) {
  const key = `${locale} ${timeZoneName} ${zone || deviceClock()}`;
  let held = formatters.get(key);
  if (held) return held;
  try {
    held = new Intl.DateTimeFormat(locale, { timeZoneName, timeZone: zone || undefined });
  } catch {
    // A zone that this browser doesn't know: the device's own.
    held = new Intl.DateTimeFormat(locale, { timeZoneName });
  }
  formatters.set(key, held);
  return held;
}

/** Minutes that the zone's clock is ahead of UTC at this moment. */
export function getZoneOffset(time: number, zone: string | null): number {
  const [, sign, hours, minutes] =
    /GMT([+-])(\d+):(\d+)/.exec(formatter('en', 'longOffset', zone).format(time)) ?? [];
  return sign ? Number(`${sign}1`) * (Number(hours) * 60 + Number(minutes)) : 0;
}

/** How people there call the zone at this moment: "EST", "MEZ". */
export const getZoneName = (time: number, zone: string | null, length: 'short' | 'long'): string =>
  formatter(dayjs.locale(), length, zone)
    .formatToParts(time)
    .find((part) => part.type === 'timeZoneName')?.value ?? '';
