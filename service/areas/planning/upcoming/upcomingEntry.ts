/*
 * Turns a stored meeting into the entry that one account sees in its list, or into undefined when
 * it doesn't belong there. The meeting's state at a given moment is worked out first, then a row
 * of early returns drops what is over, blocked, declined or not theirs, and only what is left is
 * written out. Nothing is stored or changed, so the same meeting can ring for one person and look
 * ordinary to another.
 */
import type { ReceivedUpcomingConference } from '../../../../src/upcoming/UpcomingConferenceEntry';
import type { Data } from '../../../ground/area';
import { isDue, isOpen, isOver, type Meeting } from '../../calls/meetings/Meeting';
import { isCalled, type Participant } from '../../calls/meetings/Participant';
import type { Account } from '../../people/accounts/Account';
import { findAccount } from '../../people/accounts/rights';
import { masterId, recurringOf } from '../scheduling/Series';

const isPeopled = ({ participants }: Meeting) => participants.some(({ viewing_call }) => viewing_call);

/** Whether somebody has been called and hasn't answered yet. */
export const isRinging = ({ unplanned, organizer_id, participants }: Meeting) =>
  unplanned === 'call' &&
  !participants.some(
    ({ account_id, last_viewed_call }) => account_id !== organizer_id && last_viewed_call > 0,
  );

/** Whether it can be gone to now: from shortly before it begins until it is over. */
const isUnderWay = (meeting: Meeting, isOrganizer: boolean, now: number) => {
  if (isOver(meeting)) return false;
  // These don't go by a schedule: they count as under way just while somebody is in them.
  if (meeting.personal || meeting.unplanned) return isPeopled(meeting);
  return isOpen(meeting, now) || (isOrganizer && isDue(meeting, now));
};

/** What somebody's list of meetings says of this one; nothing when it doesn't belong there. */
export function upcomingEntry(
  data: Data,
  account: Account,
  meeting: Meeting,
  now = Date.now(),
): ReceivedUpcomingConference | undefined {
  if (meeting.breakout) return undefined;
  const own = meeting.participants.find(({ account_id }) => account_id === account.id);
  const isOrganizer = meeting.organizer_id === account.id;
  const is_active = isUnderWay(meeting, isOrganizer, now);
  // The organizer needs no participant record of their own, but a blocked one shuts out even them.
  if (isOver(meeting) || own?.blocked || !(isOrganizer || own)) return undefined;
  // Personal rooms are on nobody's calendar, nor are meetings that one only came to by their link.
  const isPlanned = !meeting.personal && !meeting.unplanned && (isOrganizer || own?.rsvp);
  if (!isPlanned && !is_active) return undefined;
  const rings = isRinging(meeting);
  // Whoever has declined no longer sees the call, though it may still ring for others.
  if (rings && own?.rsvp === 'not_attending') return undefined;
  // Set when somebody is called into a meeting that already runs. The caller's name then stands in
  // for the organizer's, and the entry rings without being an outbound call.
  const calledBy = own && isCalled(own, now) ? own.called?.by : undefined;

  const start_time = meeting.personal ? (meeting.started_at ?? meeting.start_time) : meeting.start_time;
  // Without an end_time, the end is an hour after the start or after now, whichever is later:
  // begun at 10:00 and seen at 10:30, it ends at 11:30. starts_in is in seconds and turns negative
  // after the start.
  return {
    id: meeting.id,
    master_id: masterId(meeting),
    recurring: recurringOf(data, meeting),
    access_code: meeting.access_code,
    participant: { start_time, call_organizer: isOrganizer },
    start_time,
    end_time: meeting.end_time ?? new Date(Math.max(now, Date.parse(start_time)) + 3600_000).toISOString(),
    starts_in: Math.round((Date.parse(start_time) - now) / 1000),
    is_active,
    ...((meeting.personal || meeting.unplanned) && { unplanned: true }),
    is_webinar: meeting.is_webinar,
    is_past: false,
    pormiel_studio: meeting.plan?.pormiel_studio ?? false,
    personal_call: rings || calledBy !== undefined,
    outbound_call: rings && isOrganizer,
    subject: meeting.subject,
    organizer: calledBy ?? findAccount(data, meeting.organizer_id)?.person.name ?? '',
    participant_count: meeting.participants.filter(isCounted).length,
    broadcast_stream: Boolean(meeting.plan?.broadcast_stream_url),
  };
}

/**
 * Blocked people and recorders take no place in participant_count.
 */
const isCounted = ({ blocked, recorder }: Participant) => !blocked && !recorder;
