import type { Service } from '../../../ground/service';
import {
  busyElsewhere,
  callEnds,
  changeRole,
  dismissals,
  pardons,
  removals,
  remove,
  takeOut,
} from '../meetings/attendance';
import { roleChanges } from '../meetings/commands';
import { meetingById } from '../meetings/findMeeting';
import type { Meeting } from '../meetings/Meeting';
import { isModerator, isOwnTelephone, type Participant } from '../meetings/Participant';
import { participantChanges, pushList, pushParticipants, tell } from '../meetings/pushes';
import { endHelp } from './help';
import { closeRoom, leaveClosed, sendBack } from './openRoom';
import { allRooms, isRoom, mayBeIn, type Room, roomsOf } from './rooms';

/** How long pages have to go where they are sent. */
const MOVE_MS = 8_000;
/** A conversation of two that no moderator has come to, or come back to, is over: nobody else could end it. */
const UNLED_MS = 20_000;
const LOOK_MS = 1_000;

const twinsIn = ({ participants }: Meeting, changed: readonly Participant[]) => {
  const people = new Set(changed.map(({ person_id }) => person_id));
  return participants.filter((one) => people.has(one.person_id) && !isOwnTelephone(one));
};

/** Whether a moderator who was in a room is in the meeting again. */
function isLeaderBack(service: Service, room: Room): boolean {
  const gone = room.participants.filter((one) => isModerator(one) && one.last_viewed_call > 0);
  const primary = meetingById(service, room.breakout.primary_id);
  return primary !== undefined && twinsIn(primary, gone).some(({ viewing_call }) => viewing_call);
}

/** A block holds in the meeting and in all its rooms, and whoever is removed is out of them too. */
function followRemoval(service: Service, rooms: readonly Room[], changed: readonly Participant[]): void {
  for (const person of changed) {
    const wasRemoved = person.visit > 0 && person.first_valid_visit > person.visit;
    if (!person.blocked && !wasRemoved) continue;
    for (const room of rooms)
      for (const twin of twinsIn(room, [person])) {
        if (twin.first_valid_visit > twin.visit) continue;
        if (person.blocked) {
          tell(service, room, 'participant_blocked', { participant_id: twin.id, blocked: true });
          twin.blocked = true;
          twin.first_valid_visit = twin.visit + 1;
          takeOut(service, room, twin, true);
        } else remove(service, room, twin);
        pushParticipants(service, room, [twin]);
      }
  }
}

/** Nothing is left of a block that was taken back: a room that still had it would bring it back to the meeting. */
function followPardon(service: Service, primary: Meeting, person: Participant): void {
  const all = [primary, ...(roomsOf(service, primary) ?? [])].map(
    (meeting) => [meeting, twinsIn(meeting, [person])] as const,
  );
  for (const [, twins] of all) for (const twin of twins) twin.blocked = false;
  for (const [meeting, twins] of all) if (twins.length > 0) pushParticipants(service, meeting, twins);
}

/** Keeps the meeting and its rooms in step, and closes the rooms in time. */
export function followRooms(service: Service): void {
  participantChanges.of(service).add((meeting, changed) => {
    if (!isRoom(meeting)) {
      const rooms = roomsOf(service, meeting);
      if (rooms?.length) followRemoval(service, rooms, changed);
      return;
    }
    const primary = meetingById(service, meeting.breakout.primary_id);
    if (!primary) return;
    for (const { person_id, blocked } of changed)
      for (const twin of primary.participants)
        if (blocked && twin.person_id === person_id && twin.role !== 'organizer') twin.blocked = true;
    const { help } = meeting.breakout;
    const isHelpOver = changed.some((one) =>
      isModerator(one) ? one.viewing_call : one.person_id === help?.person_id && !one.viewing_call,
    );
    if (isHelpOver) endHelp(service, primary, meeting);
    pushParticipants(service, primary, twinsIn(primary, changed));
  });

  // whoever is removed in a room has no place in the meeting either, and so in no other room
  removals.of(service).add((room, removed) => {
    const primary = isRoom(room) && meetingById(service, room.breakout.primary_id);
    if (!primary) return;
    for (const twin of twinsIn(primary, [removed])) {
      if (twin.role === 'organizer') continue;
      remove(service, primary, twin);
      pushParticipants(service, primary, [twin]);
    }
  });

  // nor do they wait at the door of the meeting and listen in a room of it
  dismissals.of(service).add((meeting, person) => {
    for (const room of roomsOf(service, meeting) ?? [])
      if (room.breakout.kind !== 'waiting') for (const twin of twinsIn(room, [person])) moveOn(room, twin);
  });

  pardons.of(service).add((meeting, person) => {
    const primary = isRoom(meeting) ? meetingById(service, meeting.breakout.primary_id) : meeting;
    if (primary) followPardon(service, primary, person);
  });

  // the rights are the meeting's: whoever leads in one of its rooms leads everywhere
  roleChanges.of(service).add((meeting, changed) => {
    const primary = isRoom(meeting) ? meetingById(service, meeting.breakout.primary_id) : meeting;
    if (!primary) return;
    for (const other of [primary, ...(roomsOf(service, primary) ?? [])])
      for (const twin of twinsIn(other, [changed])) {
        if (twin === changed || twin.role === changed.role || twin.role === 'organizer') continue;
        changeRole(service, other, twin, changed.role);
        pushParticipants(service, other, [twin]);
        pushList(service, other, [twin]);
      }
  });

  busyElsewhere
    .of(service)
    .add((meeting) =>
      Boolean(
        roomsOf(service, meeting)?.some(({ participants }) => participants.some((one) => one.viewing_call)),
      ),
    );
  callEnds.of(service).add((meeting) => {
    if (isRoom(meeting)) leaveClosed(service, meeting);
    else for (const room of roomsOf(service, meeting) ?? []) closeRoom(service, room);
  });

  const unledSince = new WeakMap<Room, number>();
  const strayedSince = new WeakMap<Participant, number>();

  function closeInTime(room: Room, now: number): void {
    const { closes_at, sends_back, kind } = room.breakout;
    const present = room.participants.filter(({ viewing_call, recorder }) => viewing_call && !recorder);
    if (sends_back) {
      if (present.length === 0 || now > closes_at! + MOVE_MS) closeRoom(service, room);
    } else if (closes_at !== null) {
      if (now >= closes_at) sendBack(service, room);
    } else if (kind !== 'regular') {
      if (present.some(isModerator)) unledSince.delete(room);
      else if (!unledSince.has(room)) unledSince.set(room, now);
      else if (now > unledSince.get(room)! + UNLED_MS || isLeaderBack(service, room)) sendBack(service, room);
    }
  }

  function moveOn(room: Room, one: Participant): void {
    one.moved_on = true;
    takeOut(service, room, one);
    pushParticipants(service, room, [one]);
  }

  /** Whoever was sent elsewhere hears, sees and reads nothing of this room any more, whether they have gone or not. */
  function takeOutStrays(room: Room, now: number): void {
    for (const one of room.participants) {
      // the recorder is on nobody's plan
      if (one.recorder || mayBeIn(room, one) || one.moved_on) strayedSince.delete(one);
      else if (one.inside && !strayedSince.has(one)) strayedSince.set(one, now);
      else if (!one.inside || now > strayedSince.get(one)! + MOVE_MS) moveOn(room, one);
    }
  }

  const timer = setInterval(() => {
    const now = Date.now();
    for (const room of allRooms(service)) {
      takeOutStrays(room, now);
      closeInTime(room, now);
    }
  }, LOOK_MS);
  service.onClose(() => clearInterval(timer));
}
