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

/** Texts come with their HTML characters escaped, and nothing else: a bare "<b>" that somebody typed stays. */
export const asText = (escaped: string | null | undefined) =>
  (escaped ?? '').replace(
    /&(?:amp|lt|gt|quot|#39|#x27|#x2F);/gi,
    (entity) =>
      ({ '&amp;': '&', '&lt;': '<', '&gt;': '>', '&quot;': '"', '&#x2f;': '/' })[entity.toLowerCase()] ?? "'",
  );
