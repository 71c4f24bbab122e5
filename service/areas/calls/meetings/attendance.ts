import { WaitingRoomStatus } from '../../../../src/core/constants/meetings';
import { Extensions } from '../../../ground/Extensions';
import type { Service } from '../../../ground/service';
import {
  announceToMediaRoom,
  changeMediaRole,
  endMediaRoom,
  hideFromMediaRoom,
  inMediaRoom,
  leaveMediaRoom,
  removeFromMediaRoom,
} from '../signalling';
import { isSilenced, isWaiting, mayEnter, needsAdmission } from './admission';
import { isDue, isOver, type Meeting } from './Meeting';
import { isWatching } from './onAir';
import { pagesOf } from './openPages';
import { isModerator, isOwnTelephone, type Participant } from './Participant';
import { pushMeeting, pushParticipants, tell } from './pushes';
import { endCall, endCallsUnderWay, hangUp } from './telephone';
import { openedAt, type Visit } from './visits';

/** How long others don't notice that somebody's connection has dropped. */
const GRACE_MS = 10_000;
/** A meeting that everybody has left goes on for a while, so that they can come back to it. */
const EMPTY_MS = 5 * 60_000;
const SWEEP_MS = 2_000;

export const mediaRoom = ({ id }: Pick<Meeting, 'id'>) => `id-${id}`;

interface Drop {
  at: number;
  /** How they were there; known once others see them as gone. */
  was?: Partial<Participant>;
}
/** Whose connection dropped while they were in the call, or waited to be let in. */
const dropped = new WeakMap<Participant, Drop>();

/** In the media, while their page hasn't said that they take part. */
const unannounced = new WeakSet<Participant>();

/** Other areas hear here who comes into a meeting, who is gone, and whose connection was only lost for a while. */
export const comings = new Extensions<
  (meeting: Meeting, participant: Participant, what: 'in' | 'out' | 'back') => void
>();
const announce = (service: Service, ...coming: [Meeting, Participant, 'in' | 'out' | 'back']) => {
  for (const hear of comings.of(service)) hear(...coming);
};

export function enter(
  service: Service,
  { meeting, participant, number }: Visit,
  withAudio: boolean,
  muted: boolean,
) {
  dropped.delete(participant);
  unannounced.delete(participant);
  meeting.started_at ??= new Date().toISOString();
  const isAskedToBeSilent = meeting.soft_muted && !isModerator(participant);
  const leastMuted = isSilenced(meeting, participant) ? 2 : isAskedToBeSilent ? 1 : 0;
  // whom a host has called comes by computer now
  endCall(participant);
  Object.assign(participant, {
    inside: number,
    is_internet: true,
    is_removed: false,
    waits: false,
    viewing_call: true,
    last_viewed_call: Date.now(),
    on_call_status: withAudio ? 'on_call' : 'viewing_call',
    muted: leastMuted || (muted ? 1 : 0),
  } satisfies Partial<Participant>);
  announce(service, meeting, participant, 'in');
  pushParticipants(service, meeting, [participant]);
  announceToMediaRoom(service, mediaRoom(meeting), participant.id);
}

/** When somebody has last gone out of a meeting. */
const lastLeft = new WeakMap<Meeting, number>();

/** Notes that a participant is gone, for now. The stage isn't kept for them. */
function goOut(service: Service, meeting: Meeting, participant: Participant) {
  if (meeting.spotlighted_participant_id === participant.id) {
    meeting.spotlighted_participant_id = null;
    pushMeeting(service, meeting);
  }
  dropped.delete(participant);
  const wasThere = participant.viewing_call || participant.on_call_status === 'on_call';
  Object.assign(participant, { viewing_call: false, hand_raised: null });
  if (!wasThere) return;
  lastLeft.set(meeting, Date.now());
  participant.on_call_status = 'left_call';
  announce(service, meeting, participant, 'out');
}

/** Whether it is this page of theirs that waits, if one does. */
const isAtDoor = ({ participant, number }: Visit) =>
  (participant.waiting_visits ?? [participant.visit]).includes(number);
/** This visit is in the call, or waits at the door. */
const isThere = (visit: Visit) =>
  visit.participant.inside === visit.number || (isWaiting(visit.participant) && isAtDoor(visit));
/** Whether two pages are of one person who waits: one can go without a word about it. */
export const waitTogether = (one: Visit, other: Visit) =>
  one.participant === other.participant && one.participant.waits && isAtDoor(one) && isAtDoor(other);

/** Shows the hosts that somebody wants to come in. Whom they have turned away isn't let in with all who wait. */
export function waitAtDoor({ participant, number }: Visit) {
  dropped.delete(participant);
  participant.waits = isWaiting(participant) && participant.waiting_room_status !== WaitingRoomStatus.DENIED;
  participant.waiting_visits = [...new Set([...(participant.waiting_visits ?? []), number])];
}

/** This page waits no longer, and nobody is seen at the door when it was the only one. */
export function leaveDoor(service: Service, visit: Visit) {
  const { participant, number } = visit;
  if (!participant.waits || !isAtDoor(visit)) return;
  const isElsewhere = pagesOf(service, participant).some(
    (page) => page.number !== number && waitTogether(page, visit),
  );
  participant.waiting_visits = participant.waiting_visits?.filter((one) => one !== number);
  participant.waits = isElsewhere;
}

/** How long it may take to load a page anew: whoever does so leaves, and comes back at once. */
const RELOAD_MS = 20_000;
const leftAt = new WeakMap<Participant, number>();
export const hasJustLeft = (participant: Participant) =>
  Date.now() - (leftAt.get(participant) ?? 0) < RELOAD_MS;

export function leave(service: Service, { meeting, participant, number }: Visit) {
  if (participant.waits) {
    leaveDoor(service, { meeting, participant, number });
    if (!participant.waits) pushParticipants(service, meeting, [participant]);
  }
  // A page that was left behind must not take along the one that took its place.
  if (participant.inside !== number) return;
  participant.inside = 0;
  leftAt.set(participant, Date.now());
  // a lock holds behind them, unless their page has only been loaded anew
  participant.last_open_visit = participant.visit > number ? participant.visit : 0;
  goOut(service, meeting, participant);
  leaveMediaRoom(service, mediaRoom(meeting), participant.id, number);
  pushParticipants(service, meeting, [participant]);
}

/**
 * Takes somebody out of the call, media and telephone included. Unless it is for good, this page of theirs can come
 * back. What had let them past a lock and the waiting room counts no longer.
 */
export function takeOut(service: Service, meeting: Meeting, participant: Participant, forGood = false) {
  participant.inside = 0;
  participant.waits = false;
  leftAt.delete(participant);
  participant.last_open_visit = 0;
  if (needsAdmission(meeting, participant)) participant.waiting_room_status = WaitingRoomStatus.WAITING;
  else if (!isWaiting(participant)) participant.waiting_room_status = null;
  endCall(participant);
  goOut(service, meeting, participant);
  removeFromMediaRoom(service, mediaRoom(meeting), participant.id, forGood);
  for (const one of meeting.participants)
    if (one.source_id === participant.id && isOwnTelephone(one)) hangUp(service, meeting, one);
}

/** Sends a participant out of the call. They wait at the door as long as their page is there. */
export function sendToDoor(service: Service, meeting: Meeting, participant: Participant) {
  const { inside, waits } = participant;
  const isAway = dropped.has(participant);
  takeOut(service, meeting, participant);
  Object.assign(participant, {
    // whoever has just left by themselves doesn't wait, but whom another host has sent out does
    waits: waits || inside > 0,
    ...(inside > 0 && { waiting_visits: [inside] }),
    waiting_room_status: WaitingRoomStatus.WAITING,
  } satisfies Partial<Participant>);
  if (isAway) drop({ meeting, participant, number: inside });
  for (const follow of dismissals.of(service)) follow(meeting, participant);
}
/** Other areas add here which other rooms are closed to a participant whom a host has sent to the door. */
export const dismissals = new Extensions<(meeting: Meeting, dismissed: Participant) => void>();

/** The connection is gone; perhaps it comes back before anybody notices. */
export function drop(visit: Visit, at = Date.now()) {
  const { participant } = visit;
  const wasSeen = participant.inside > 0 || participant.waits;
  if (wasSeen && isThere(visit) && !dropped.has(participant)) dropped.set(participant, { at });
}

/** The same page is connected again: whoever was in the call still is, and whoever waited still waits. */
export function comeBack(service: Service, visit: Visit) {
  const { meeting, participant } = visit;
  const drop = dropped.get(participant);
  if (!drop || !isThere(visit)) return;
  dropped.delete(participant);
  if (!drop.was) return;
  Object.assign(participant, drop.was);
  if (participant.viewing_call) announce(service, meeting, participant, 'back');
  pushParticipants(service, meeting, [participant]);
}

export function changeRole(
  service: Service,
  meeting: Meeting,
  participant: Participant,
  role: Participant['role'],
) {
  participant.is_demoted =
    role === 'participant' && (isModerator(participant) || participant.is_demoted === true);
  participant.role = role;
  changeMediaRole(
    service,
    mediaRoom(meeting),
    participant.id,
    isModerator(participant) ? 'moderator' : 'participant',
  );
}

/** Removes a participant: what they hold of earlier visits is void. */
export function remove(service: Service, meeting: Meeting, participant: Participant) {
  tell(service, meeting, 'participant_kicked', { participant_id: participant.id });
  participant.first_valid_visit = participant.visit + 1;
  participant.is_removed = true;
  changeRole(service, meeting, participant, 'participant');
  takeOut(service, meeting, participant, true);
}
/** Other areas add here which other rooms a participant loses when a moderator removes them. */
export const removals = new Extensions<(meeting: Meeting, removed: Participant) => void>();
/** And here which other rooms are open again to a participant whom a moderator lets back. */
export const pardons = new Extensions<(meeting: Meeting, pardoned: Participant) => void>();

/** Other areas say here that a meeting goes on although nobody is in its own room. */
export const busyElsewhere = new Extensions<(meeting: Meeting) => boolean>();
/** Other areas add here what ends with a meeting. */
export const meetingEnds = new Extensions<(meeting: Meeting) => void>();
/** And here what already ends with a call, also where the meeting itself is still to come. */
export const callEnds = new Extensions<(meeting: Meeting) => void>();

function endOfCall(service: Service, meeting: Meeting) {
  const called = meeting.participants.filter(({ dialout_status }) => dialout_status !== null);
  for (const one of called) endCall(one);
  pushParticipants(service, meeting, called);
  for (const end of callEnds.of(service)) end(meeting);
}

/** Puts everybody out. Their pages say that it is over. */
function disconnect(service: Service, meeting: Meeting) {
  const present = meeting.participants.filter(({ inside, viewing_call }) => inside || viewing_call);
  for (const participant of present) {
    participant.inside = 0;
    goOut(service, meeting, participant);
  }
  meeting.ended_at = new Date().toISOString();
  pushParticipants(service, meeting, present);
  pushMeeting(service, meeting);
  endMediaRoom(service, mediaRoom(meeting));
  return present;
}

export function endMeeting(service: Service, meeting: Meeting) {
  disconnect(service, meeting);
  endOfCall(service, meeting);
  for (const end of meetingEnds.of(service)) end(meeting);
}

/** Whether it would go on only for those who may still come. */
const isDone = ({ started_at, personal, unplanned, end_time }: Meeting, now: number) =>
  unplanned !== undefined ||
  (personal && started_at !== null) ||
  (end_time !== null && Date.parse(end_time) < now);

/** Whether its host came long before, perhaps to try a webinar out: it begins in its time all the same. */
const wasTried = (meeting: Meeting, now: number) =>
  meeting.started_at !== null && !meeting.personal && !meeting.unplanned && !isDue(meeting, now);

/** Whoever waits at the door has come for what follows in the same room, and its host is on the way. */
const isEmpty = (service: Service, meeting: Meeting) =>
  !meeting.participants.some(({ viewing_call, waits, recorder }) => waits || (viewing_call && !recorder)) &&
  ![...busyElsewhere.of(service)].some((isBusy) => isBusy(meeting));

/** Whether people have come for the meeting itself: a trial that everybody has left leaves it as it was planned. */
export const hasBegun = (service: Service, meeting: Meeting, now = Date.now()) =>
  meeting.started_at !== null && !(wasTried(meeting, now) && isEmpty(service, meeting));

const emptySince = new WeakMap<Meeting, number>();

/** Lets a meeting wait for its time again. A lock was for the trial, too: on the day it would keep everybody out. */
export function endTrial(service: Service, meeting: Meeting) {
  endOfCall(service, meeting);
  Object.assign(meeting, { started_at: null, ended_at: null, locked: false });
  emptySince.delete(meeting);
  pushMeeting(service, meeting);
}

/** How long before its time people hold a meeting. Whoever meets there earlier prepares it. */
const HELD_EARLY_MS = 24 * 3600_000;

/** Other areas say here of meetings of their own whether they have taken place. All others have when their guests came. */
export const tookPlace = new Extensions<(meeting: Meeting) => boolean | undefined>();

/** Whether those for whom it is have come before its time: nobody waits for it any more. */
function wasHeldEarly(service: Service, meeting: Meeting, now: number): boolean {
  const { is_webinar, participants, start_time } = meeting;
  if (is_webinar) return participants.some(({ watches }) => watches !== undefined);
  if (Date.parse(start_time) - now >= HELD_EARLY_MS) return false;
  for (const judge of tookPlace.of(service)) {
    const said = judge(meeting);
    if (said !== undefined) return said;
  }
  const came = (one: Participant) => one.last_viewed_call > 0 && !one.recorder;
  const guests = participants.filter(({ role, rsvp, blocked }) => role !== 'organizer' && rsvp && !blocked);
  return (
    participants.some((one) => came(one) && !isModerator(one)) || (guests.length > 0 && guests.every(came))
  );
}

/** Ends the call at a host's wish. A meeting that was only tried out before its time is still to come. */
export function endForAll(service: Service, meeting: Meeting) {
  const now = Date.now();
  if (wasHeldEarly(service, meeting, now) || !wasTried(meeting, now)) return endMeeting(service, meeting);
  // their pages would else take them back into a meeting that is open to its hosts at any time
  for (const one of disconnect(service, meeting))
    tell(service, meeting, 'participant_left', { participant_id: one.id }, (page) => page === one);
  endTrial(service, meeting);
}

/** How long people are expected back whom others may follow in the same room. A recording waits for them as long. */
const BACK_MS = 60_000;

/**
 * Ends the call that everybody has left in a host's room, before others come in there: what was said and recorded isn't
 * theirs. Where nothing else is planned behind the code, a planned meeting waits for its people until its end.
 */
export function endLeftCall(service: Service, meeting: Meeting, now = Date.now()): boolean {
  const isNext = (one: Meeting) =>
    one.access_code === meeting.access_code &&
    one.started_at === null &&
    !one.personal &&
    !one.breakout &&
    !isOver(one) &&
    isDue(one, now);
  // on the telephone, or still choosing their camera
  const isHeld = (one: Participant) =>
    one.on_call_status === 'on_call' || (one.last_viewed_call === 0 && pagesOf(service, one).length > 0);
  // whoever was alone there has said nothing, and still waits for the others
  const haveMet = meeting.participants.filter((one) => one.last_viewed_call > 0 && !one.recorder).length > 1;
  // nobody has gone by themselves where the service began anew: they are on their way back
  const leftAt = lastLeft.get(meeting);
  const isLeft =
    haveMet &&
    leftAt !== undefined &&
    meeting.started_at !== null &&
    !isOver(meeting) &&
    now - Math.max(leftAt, openedAt(meeting)) > BACK_MS &&
    isEmpty(service, meeting) &&
    !meeting.participants.some(isHeld);
  if (!isLeft || !(meeting.personal || service.data.meetings.some(isNext))) return false;
  endForAll(service, meeting);
  return true;
}

/** Whoever hears the others is seen by them, also a client that went to the media without a word. */
export function showListener(service: Service, meeting: Meeting, participant: Participant, withAudio = true) {
  enter(service, { meeting, participant, number: participant.visit }, withAudio, true);
  unannounced.add(participant);
}

/** Other areas say here who follows what is written in a meeting. */
export const readsAlong = new Extensions<(participant: Participant) => boolean>();
/** While their devices open, people read already, and their page soon says that they take part. */
const OPENING_MS = 4_000;
const readingSince = new WeakMap<Participant, number>();

/** Follows those whose page says nothing: their media and the chat say whether they are there. */
function followListeners(
  service: Service,
  meeting: Meeting,
  listeners: ReturnType<typeof inMediaRoom>,
  now: number,
) {
  for (const participant of meeting.participants) {
    const { id, inside } = participant;
    const hears = listeners.has(id);
    const isShown = unannounced.has(participant);
    if (hears ? inside > 0 : inside > 0 && !isShown) continue;
    // the audience of a webinar reads along from its seats
    const reads =
      !meeting.is_webinar &&
      !isWatching(meeting, participant) &&
      mayEnter(meeting, participant) &&
      [...readsAlong.of(service)].some((isReading) => isReading(participant));
    if (hears) showListener(service, meeting, participant);
    else if (isShown && !reads) {
      unannounced.delete(participant);
      leave(service, { meeting, participant, number: inside });
    } else if (!reads) readingSince.delete(participant);
    else if (!isShown) {
      const since = readingSince.get(participant) ?? now;
      readingSince.set(participant, since);
      if (now - since >= OPENING_MS) showListener(service, meeting, participant, false);
    }
  }
}

/** Sees who hasn't come back, and ends the meetings to which nobody does. */
export function sweepMeetings(service: Service, now = Date.now()) {
  for (const meeting of service.data.meetings) {
    if (isOver(meeting)) continue;
    const listeners = inMediaRoom(service, mediaRoom(meeting));
    const gone = meeting.participants.filter((one) => {
      const drop = dropped.get(one);
      return drop && !drop.was && now - drop.at > GRACE_MS && !listeners.has(one.id);
    });
    for (const one of gone) {
      const { waits, viewing_call, on_call_status } = one;
      goOut(service, meeting, one);
      hideFromMediaRoom(service, mediaRoom(meeting), one.id);
      one.waits = false;
      dropped.set(one, { at: now, was: waits ? { waits } : { viewing_call, on_call_status } });
    }
    if (gone.length > 0) pushParticipants(service, meeting, gone);
    // their media are back before their page is
    for (const participant of meeting.participants)
      if (dropped.get(participant)?.was && listeners.has(participant.id))
        comeBack(service, { meeting, participant, number: participant.inside });
    followListeners(service, meeting, listeners, now);

    const isToClose = wasTried(meeting, now);
    if (!isEmpty(service, meeting) || !(isToClose || isDone(meeting, now))) emptySince.delete(meeting);
    else if (!emptySince.has(meeting)) emptySince.set(meeting, now);
    // whoever still looks at their camera must not see it end before they are in
    else if (now - Math.max(emptySince.get(meeting)!, openedAt(meeting)) <= EMPTY_MS) continue;
    else if (isToClose) endTrial(service, meeting);
    else endMeeting(service, meeting);
  }
}

export function watchMeetings(service: Service) {
  // After a restart of the service everybody has to connect anew.
  const heardLast = service.sessions.heardLast();
  for (const meeting of service.data.meetings) {
    endCallsUnderWay(meeting, heardLast);
    for (const participant of meeting.participants) {
      const { inside, visit, viewing_call, waiting_visits } = participant;
      // who was away already may come back all the same
      if (inside && !viewing_call)
        dropped.set(participant, { at: 0, was: { viewing_call: true, on_call_status: 'on_call' } });
      else drop({ meeting, participant, number: inside || (waiting_visits?.at(-1) ?? visit) });
    }
  }
  const timer = setInterval(() => sweepMeetings(service), SWEEP_MS);
  service.onClose(() => clearInterval(timer));
}
