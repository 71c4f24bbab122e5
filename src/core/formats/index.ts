export { formatCallInfoClipboardText } from './callInfo';
export { compareNames } from './compareNames';
export { dayjs } from './dayjs';
export { formatTimer, secondsToTime } from './elapsed';
export { setOwnTimeFormat } from './ownTimeFormat';
export { getRelativeTime, getTime, getTimeFormat, getTimesInZones, type TimeInput } from './times';
export { getTimezoneName, timeZones } from './timeZones';
export { getZoneName } from './zoneOffsets';
