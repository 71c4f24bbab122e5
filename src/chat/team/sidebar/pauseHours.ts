import { localDay } from '@/core/formats/localDay';

const two = (part: number) => String(part).padStart(2, '0');

export function nextFullHour(now = new Date()): Date {
  const next = new Date(now);
  next.setHours(now.getHours() + 1, 0, 0, 0);
  return next;
}

/** The hours of a day that are still to come. */
export function hoursOf(day: string, now = new Date()): readonly number[] {
  const next = nextFullHour(now);
  const first = day === localDay(next) ? next.getHours() : 0;
  return Array.from({ length: 24 - first }, (_, place) => first + place);
}

/** Until when the pause lasts. */
export const pauseEnd = (day: string, hour: number): Date => new Date(`${day}T${two(hour)}:00:00`);
