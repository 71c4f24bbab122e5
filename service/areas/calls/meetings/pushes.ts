import type { ReceivedParticipant } from '../../../../src/meeting/state/participants/ParticipantRecord';
import type { Subscriber } from '../../../ground/Cable';
import { Extensions } from '../../../ground/Extensions';
import { touch } from '../../../ground/Memory';
import type { Service } from '../../../ground/service';
import { mayListen, sitsBeside } from './admission';
import type { Meeting } from './Meeting';
import { meetingDocument } from './meetingDocument';
import { channelsOf } from './openPages';
import type { Participant } from './Participant';
import { participantDocument, type View, viewOf } from './participantDocument';
import type { Visit } from './visits';

type Seen = Partial<Record<View | 'self', ReceivedParticipant>>;
const VIEWS = ['moderator', 'participant', 'audience', 'outside', 'self'] as const;
/** What each kind of viewer was last told of a participant. */
const told = new WeakMap<Participant, Seen>();

const seen = (service: Service, meeting: Meeting, participant: Participant): Seen =>
  Object.fromEntries(VIEWS.map((view) => [view, participantDocument(service, meeting, participant, view)]));

const isSame = (a: unknown, b: unknown) => a === b || JSON.stringify(a) === JSON.stringify(b);

/** What became different, as a part of the record; the whole record where it wasn't known. */
function difference(before: ReceivedParticipant | undefined, now: ReceivedParticipant | undefined) {
  if (!now) return before && { id: before.id, msg_type: 'partial' as const, role: 'participant' as const };
  if (!before) return now;
  const fields = Object.entries(now).filter(
    ([key, value]) => !isSame(value, before[key as keyof typeof now]),
  );
  return fields.length > 0
    ? { id: now.id, msg_type: 'partial' as const, ...Object.fromEntries(fields) }
    : undefined;
}

/** Removed people hear nothing more, even while their connection lasts. */
export const isValid = ({ participant, number }: Visit) => number >= participant.first_valid_visit;

/** Whether they get to know what is said inside: whoever waits at the door doesn't. */
export const hears = (visit: Visit) => isValid(visit) && mayListen(visit.meeting, visit.participant);

/** Whether what is written and asked there is for them too: those who watch the stream read along, and vote. */
export const follows = (visit: Visit) =>
  hears(visit) || (isValid(visit) && sitsBeside(visit.meeting, visit.participant));

/**
 * Greets each page once it may hear the meeting, and again after it was out: whoever comes late, or was cut off, learns
 * what is shown now. To be asked when somebody joins the channel, and after each change of the participants.
 */
export function greeter(greet: (subscriber: Subscriber<Visit>) => void) {
  const greeted = new WeakSet<Subscriber<Visit>>();
  return (subscriber: Subscriber<Visit>): void => {
    if (!hears(subscriber.who)) greeted.delete(subscriber);
    else if (!greeted.has(subscriber)) {
      greeted.add(subscriber);
      greet(subscriber);
    }
  };
}

const viewFor = ({ meeting, participant: viewer }: Visit, other: Participant) =>
  viewer === other ? 'self' : viewOf(meeting, viewer);

/** Other areas add here what follows from a change of participants elsewhere. */
export const participantChanges = new Extensions<
  (meeting: Meeting, changed: readonly Participant[]) => void
>();

/** Other areas add here what a page of the meeting is told besides when it connects. */
export const arrivals = new Extensions<(visit: Visit, push: (message: object) => void) => void>();

/** Tells everybody in the meeting what has changed about these participants, each as much as they may know. */
export function pushParticipants(service: Service, meeting: Meeting, changed: readonly Participant[]): void {
  keep(service, meeting);
  const news = changed.map((participant) => {
    const before = told.get(participant) ?? {};
    const now = seen(service, meeting, participant);
    told.set(participant, now);
    const parts = VIEWS.map((view) => [view, difference(before[view], now[view])]);
    return { participant, parts: Object.fromEntries(parts) as Seen };
  });
  channelsOf(service).participants.pushEach((visit, { params }) => {
    if (visit.meeting !== meeting || !isValid(visit)) return undefined;
    const participants = news
      .filter(({ participant }) => !params.only_self || participant === visit.participant)
      .flatMap(({ participant, parts }) => parts[viewFor(visit, participant)] ?? []);
    return participants.length > 0 ? { event: 'update_participants', participants } : undefined;
  });
  for (const follow of participantChanges.of(service)) follow(meeting, changed);
}

/** Other areas add here whom a participant sees beside the people of their own meeting. */
export const peopleBeside = new Extensions<(visit: Visit) => readonly ReceivedParticipant[]>();

/** Everybody whom this visitor may know of. */
export function participantList(service: Service, visit: Visit, onlySelf = false): ReceivedParticipant[] {
  const { meeting, participant } = visit;
  const own = (onlySelf ? [participant] : meeting.participants).flatMap((one) => {
    if (!told.has(one)) told.set(one, seen(service, meeting, one));
    return participantDocument(service, meeting, one, viewFor(visit, one)) ?? [];
  });
  return onlySelf ? own : [...own, ...[...peopleBeside.of(service)].flatMap((others) => others(visit))];
}

/** Sends the full list anew to the pages of these participants: they may see more now, or less. */
export function pushList(service: Service, meeting: Meeting, to: readonly Participant[]): void {
  channelsOf(service).participants.pushEach((visit, { params }) =>
    visit.meeting === meeting && to.includes(visit.participant) && isValid(visit)
      ? participantList(service, visit, Boolean(params.only_self))
      : undefined,
  );
}

/** A named push to the pages of a meeting. */
export function tell(
  service: Service,
  meeting: Meeting,
  name: string,
  content: unknown,
  isMeant: (participant: Participant) => boolean = () => true,
): void {
  channelsOf(service).updateClients.push(
    { name, attributes: null, content },
    (visit) => visit.meeting === meeting && isMeant(visit.participant) && isValid(visit),
  );
}

/** Tells everybody how the meeting is set up now. */
export function pushMeeting(service: Service, meeting: Meeting): void {
  keep(service, meeting);
  tell(service, meeting, 'update_meeting', { ...meetingDocument(service, meeting), participant: null });
}

/** What people are told of is kept, also when a timer has changed it. */
function keep(service: Service, meeting: Meeting): void {
  touch(meeting);
  service.save();
}

/** An event on the meeting's own channel, such as the end of a recording. */
export const pushToConference = (service: Service, meeting: Meeting, message: { event: string }) =>
  channelsOf(service).conference.push(message, (visit) => visit.meeting === meeting && hears(visit));

/** A push to the participants channel of one participant. */
export const pushTo = <M extends { event: string }>(service: Service, to: Participant, message: M) =>
  channelsOf(service).participants.push(message, (visit) => visit.participant === to && isValid(visit));

/** What those who watch the stream are told of the meeting, also where they have no part in it. */
export const viewersNews = (service: Service, meeting: Meeting) => ({
  event: 'STREAMING_TARGETS_CHANGED',
  data: {
    ...meetingDocument(service, meeting),
    agenda: meeting.is_webinar ? meeting.agenda : null,
    participant: null,
  },
});

/** Tells everybody that the stream has begun, or is over: in the meeting, and before it. */
export function pushStream(service: Service, meeting: Meeting): void {
  pushMeeting(service, meeting);
  channelsOf(service).conference.push(
    viewersNews(service, meeting),
    (visit, { params }) => visit.meeting === meeting && params.livestream === true && isValid(visit),
  );
}

/** What each page of the meeting may know of its people besides the list itself. */
export const pushEachParticipant = (
  service: Service,
  meeting: Meeting,
  message: (visit: Visit) => object | undefined,
) =>
  channelsOf(service).participants.pushEach((visit) =>
    visit.meeting === meeting ? message(visit) : undefined,
  );
