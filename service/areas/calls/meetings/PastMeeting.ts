import type { Service } from '../../../ground/service';
import { maySitBeside } from './admission';
import { isOver, type Meeting } from './Meeting';
import { isShutOut, type Participant } from './Participant';

declare module '../../../ground/area' {
  interface Tables {
    pastMeetings: PastMeeting;
    attendances: Attendance;
  }
}

/** A meeting that is over, as it was at its end. */
export interface PastMeeting {
  id: number;
  access_code: string;
  meeting: Meeting;
}

/** An entry in a person's list of past meetings: they planned it, were invited, or came. */
export interface Attendance {
  id: number;
  meeting_id: number;
  account_id: number;
  start_time: string;
  is_webinar: boolean;
  pormiel_studio: boolean;
}

/**
 * When it began: when the first people came, whatever was planned. Panelists of a webinar come long before its
 * audience, so that one has begun at its hour, unless it was over by then.
 */
export const beganAt = ({ is_webinar, started_at, ended_at, start_time }: Meeting) =>
  started_at && (!is_webinar || (ended_at && ended_at < start_time)) ? started_at : start_time;

/**
 * In the meeting, by computer or telephone. Those who only watched its stream count where they could read along: what
 * lay behind a passcode or a waiting room stays there afterwards too.
 */
export const wasThere = (meeting: Meeting, participant: Participant) =>
  participant.last_viewed_call > 0 ||
  (participant.on_call_status !== 'never_on_call' &&
    (!participant.is_internet || (participant.has_watched !== false && maySitBeside(meeting, participant))));

/** Whom all lists of a past meeting name: who was in it, not who only looked in at the door, or filmed it. */
export const attended = ({ last_viewed_call, recorder, blocked }: Participant) =>
  last_viewed_call > 0 && !recorder && !blocked;

export function attendancesOf(meeting: Meeting, newId: () => number): Attendance[] {
  const accounts = new Set([meeting.organizer_id]);
  for (const participant of meeting.participants) {
    const { account_id, rsvp } = participant;
    if (account_id !== null && !isShutOut(participant) && (rsvp || wasThere(meeting, participant)))
      accounts.add(account_id);
  }
  return [...accounts].map((account_id) => ({
    id: newId(),
    meeting_id: meeting.id,
    account_id,
    start_time: beganAt(meeting),
    is_webinar: meeting.is_webinar,
    pormiel_studio: meeting.plan?.pormiel_studio ?? false,
  }));
}

/** Keeps a meeting that has ended. Rooms in which nobody has been were none. */
export function keepPast({ tables, newId, transaction }: Service, meeting: Meeting): void {
  if ((meeting.personal || meeting.unplanned) && !meeting.started_at) return;
  if (meeting.breakout && !meeting.participants.some((one) => wasThere(meeting, one))) return;
  transaction(() => {
    tables.attendances.remove({ meeting_id: meeting.id });
    tables.pastMeetings.put({ id: meeting.id, access_code: meeting.access_code, meeting });
    for (const attendance of attendancesOf(meeting, newId)) tables.attendances.put(attendance);
  });
}

/** How long people may still be on its pages. */
const LINGER_MS = 3600_000;

/** Meetings that ended a while ago are found in the table, and needn't stay in memory. */
export function dropPast(service: Service, now = Date.now()): void {
  const { data, tables } = service;
  const isGone = (meeting: Meeting) => isOver(meeting) && Date.parse(meeting.ended_at!) + LINGER_MS < now;
  const gone = data.meetings.filter(isGone);
  if (gone.length === 0) return;
  // An older release kept them in memory only.
  service.transaction(() => {
    for (const meeting of gone) if (!tables.pastMeetings.get(meeting.id)) keepPast(service, meeting);
  });
  data.meetings = data.meetings.filter((meeting) => !isGone(meeting));
  service.save();
}
