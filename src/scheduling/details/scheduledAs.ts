import { DEFAULT_RECURRING_SETTINGS, type RecurringSettings } from '../recurrence';
import type { ScheduledConference } from './ScheduledConference';

/** Minutes between two moments; seconds don't count. */
export const minutesBetween = (from: number, to: number) =>
  Math.floor(to / 60_000) - Math.floor(from / 60_000);

export const startOf = ({ participant }: ScheduledConference) => Date.parse(participant.start_time);
export const durationOf = (conference: ScheduledConference) =>
  minutesBetween(startOf(conference), Date.parse(conference.participant.end_time));

/** How a planned meeting is repeated. */
export function recurrenceOf({ recurring, recurring_all }: ScheduledConference): RecurringSettings {
  if (!recurring || !recurring_all) return DEFAULT_RECURRING_SETTINGS;
  try {
    const stored = JSON.parse(recurring_all) as { recurring_settings?: RecurringSettings };
    return stored.recurring_settings ?? DEFAULT_RECURRING_SETTINGS;
  } catch {
    return DEFAULT_RECURRING_SETTINGS;
  }
}

const NAMED: Readonly<Record<string, string>> = { amp: '&', lt: '<', gt: '>', quot: '"', apos: "'" };

/** Texts come with their HTML characters escaped, and nothing else: a bare "<b>" that somebody typed stays. */
export const asText = (escaped: string | null | undefined) =>
  (escaped ?? '').replace(
    /&(?:#(\d{1,6})|#x([\da-f]{1,5})|(amp|lt|gt|quot|apos));/gi,
    (_, decimal, hex, name) =>
      name
        ? NAMED[name.toLowerCase()]!
        : String.fromCodePoint(decimal ? Number(decimal) : Number.parseInt(hex, 16)),
  );
