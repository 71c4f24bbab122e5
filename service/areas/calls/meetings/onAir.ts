import { isOver, type Meeting } from './Meeting';
import type { Participant } from './Participant';

const since = new WeakMap<Meeting, string>();
/** Meetings whose stream is on its way. Pages that still show the one before stay for it. */
const coming = new WeakSet<Meeting>();

/** Since when the meeting is streamed to those who only watch; nothing while it isn't. */
export const onAirSince = (meeting: Meeting): string | undefined => since.get(meeting);
export function prepareAir(meeting: Meeting): void {
  since.delete(meeting);
  coming.add(meeting);
}
export function takeOffAir(meeting: Meeting): void {
  since.delete(meeting);
  coming.delete(meeting);
}

/** Participants whose page is there for the stream. */
export const viewers = new WeakSet<Participant>();

/** Notes that somebody's page is there for the stream. Anybody can open one where nothing is streamed: they see nothing. */
export function addViewer(meeting: Meeting, participant: Participant): void {
  viewers.add(participant);
  if (!isOver(meeting) && (meeting.is_webinar || since.has(meeting))) participant.has_watched = true;
}

export function putOnAir(meeting: Meeting): void {
  since.set(meeting, new Date().toISOString());
  for (const one of meeting.participants) if (viewers.has(one)) addViewer(meeting, one);
}

/**
 * Whether they watch the stream while there is one, or wait for the next: whatever else their page follows, they aren't
 * in the call.
 */
export const isWatching = (meeting: Meeting, participant: Participant): boolean =>
  viewers.has(participant) && (since.has(meeting) || coming.has(meeting));
