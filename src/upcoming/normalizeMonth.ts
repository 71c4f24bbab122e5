import { dayjs } from '@/core/formats';
import type { ReceivedUpcomingConference, UpcomingConferenceEntry } from './UpcomingConferenceEntry';

/** This month; 0 is the next one. */
export const CURRENT_MONTH = -1;

const isToday = (time: string) => dayjs(time).isSame(dayjs(), 'day');

/**
 * Meetings of today with one access code follow each other in one room. While the head of such a row is in
 * progress, the one after it is the one that people go to.
 */
function passOnProgress(
  entries: readonly ReceivedUpcomingConference[],
  ownAccessCode: string,
): readonly ReceivedUpcomingConference[] {
  const rows = new Map<string, ReceivedUpcomingConference[]>();
  for (const entry of entries) {
    const { access_code, participant, is_active } = entry;
    if (access_code === ownAccessCode || !isToday(participant.start_time)) continue;
    const row = rows.get(access_code);
    if (row) row.push(entry);
    else if (is_active) rows.set(access_code, [entry]);
  }
  const changed = new Map<ReceivedUpcomingConference, ReceivedUpcomingConference | undefined>();
  for (const [head, ...others] of rows.values()) {
    if (!head || others.length === 0 || head.id !== head.master_id) continue;
    changed.set(head, undefined);
    others.forEach((entry, place) => {
      changed.set(entry, { ...entry, is_active: place === 0 });
    });
  }
  return entries.flatMap((entry) => (changed.has(entry) ? (changed.get(entry) ?? []) : entry));
}

/** A month as the screens show it: without the heads of series, which stand for no meeting of their own. */
export function normalizeMonth(
  received: readonly ReceivedUpcomingConference[],
  monthIndex: number,
  ownAccessCode: string,
): readonly UpcomingConferenceEntry[] {
  const meetings = received.filter(({ id, master_id, recurring }) => id !== master_id || !recurring);
  const entries = monthIndex === CURRENT_MONTH ? passOnProgress(meetings, ownAccessCode) : meetings;
  return entries.map((entry) => {
    const { start_time } = entry.participant;
    return { ...entry, start_time, duration_ms: Date.parse(entry.end_time) - Date.parse(start_time) };
  });
}

const SOON_SECONDS = 15 * 60;
const WEEK_SECONDS = 7 * 24 * 3600;

/** Seconds until this month's list means something else: a meeting can be gone to or ends, or the day does. */
export function secondsUntilChange(entries: readonly UpcomingConferenceEntry[]): number {
  const turns = entries.flatMap(({ starts_in, duration_ms }) => [
    starts_in - SOON_SECONDS,
    starts_in + duration_ms / 1000,
  ]);
  const midnight = dayjs().add(1, 'day').startOf('day').diff(dayjs(), 'second') + 1;
  return Math.min(WEEK_SECONDS, Math.ceil(Math.min(midnight, ...turns.filter((seconds) => seconds > 0))));
}
