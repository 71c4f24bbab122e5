import type { TimeInput } from './times';

const two = (part: number) => String(part).padStart(2, '0');

function clock(whole: number, padMinutes: boolean): string {
  const [hours, minutes, rest] = [Math.floor(whole / 3600), Math.floor(whole / 60) % 60, whole % 60];
  if (hours) return `${hours}:${two(minutes)}:${two(rest)}`;
  return `${padMinutes ? two(minutes) : minutes}:${two(rest)}`;
}

/** A length of time as a clock shows it: 1:05, 1:02:05. Whole days are dropped. */
export const secondsToTime = (seconds: number, padMinutes = false): string =>
  clock(Math.floor(seconds) % 86_400, padMinutes);

/** The time since `start`. It counts on after a day: 25:00:00. */
export function formatTimer(start: TimeInput): string {
  const elapsed = start ? Date.now() - new Date(start.valueOf()).getTime() : 0;
  return elapsed > 0 ? clock(Math.floor(elapsed / 1000), true) : '00:00';
}
