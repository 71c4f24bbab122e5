import { Refusal } from '../../../ground/Refusal';
import type { Session } from '../../../ground/Sessions';
import type { Service } from '../../../ground/service';
import { hasPassed, isWaiting, passesLock } from '../meetings/admission';
import { changeRole, hasJustLeft } from '../meetings/attendance';
import { meetingById } from '../meetings/findMeeting';
import { isOver } from '../meetings/Meeting';
import { isModerator, newParticipant } from '../meetings/Participant';
import { participantOf } from '../meetings/visits';
import { mayBeIn, type Room } from './rooms';

/**
 * Puts whoever belongs to a room on its list, as who they are in the meeting itself. Others stay off it, so the room's
 * address opens nothing for them.
 */
export function admitToRoom(service: Service, room: Room, session: Session): void {
  const primary = meetingById(service, room.breakout.primary_id);
  const person = primary && participantOf(primary, session);
  if (!primary || !person) return;
  let twin = participantOf(room, session);
  // a lock doesn't hold those who load their page anew, but whoever was removed
  const wasInside = twin !== undefined && twin.first_valid_visit <= twin.visit;
  const isHeldUp =
    person.blocked ||
    !hasPassed(primary, person) ||
    (isWaiting(person) && room.breakout.kind !== 'waiting') ||
    !(isModerator(person) || passesLock(primary, person) || hasJustLeft(person) || wasInside);
  if (isHeldUp) throw new Refusal(403, 'They have not been admitted to the meeting.');
  if (isOver(room) || !mayBeIn(room, person)) return;

  if (!twin) {
    const { person_id, account_id, session_key, name, email, role } = person;
    twin = newParticipant({ id: service.newId(), person_id, account_id, session_key, name, email, role });
    room.participants.push(twin);
  }
  Object.assign(twin, { name: person.name, blocked: false, moved_on: false });
  if (twin.role !== person.role) changeRole(service, room, twin, person.role);
  // a lock that closed behind them lets them back in, and their page may load anew before they are
  person.last_open_visit = person.visit + 1;
}
