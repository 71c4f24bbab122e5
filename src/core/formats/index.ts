export { formatCallInfoClipboardText } from './callInfo';
export { dayjs } from './dayjs';
export { formatTimer, secondsToTime } from './elapsed';
export { getRelativeTime, getTime, getTimeFormat, getTimesInZones, type TimeInput } from './times';
export { getTimezoneName, timeZones } from './timeZones';
export { getZoneName } from './zoneOffsets';
