import { ChatMode } from '../../../../src/core/constants/chats';
import { AdditionalSecurityType, ConferenceMode } from '../../../../src/core/constants/meetings';
import type { Service } from '../../../ground/service';
import { findAccount } from '../../people/accounts/rights';
import { endMeeting } from '../meetings/attendance';
import { meetingById } from '../meetings/findMeeting';
import { isOver, type Meeting, newMeeting } from '../meetings/Meeting';
import { isModerator } from '../meetings/Participant';
import { pushMeeting, pushParticipants, tell } from '../meetings/pushes';
import { type Breakout, dropRoom, holdRoom, isRoom, type Room, roomsOf } from './rooms';

const DAY_MS = 24 * 3600_000;

/** Rooms are kept for those who load their page again; a day after the meeting nobody does. */
function forgetOldRooms({ data }: Service): void {
  const ends = new Map(data.meetings.map(({ id, ended_at }) => [id, ended_at]));
  const isOld = (meeting: Meeting) => {
    if (!isRoom(meeting) || !isOver(meeting)) return false;
    const end = ends.get(meeting.breakout.primary_id);
    return end === undefined || (end !== null && Date.parse(end) < Date.now() - DAY_MS);
  };
  if (data.meetings.some(isOld)) data.meetings = data.meetings.filter((meeting) => !isOld(meeting));
}

/** A room beside a meeting, in which everybody may speak. It opens for those on its list. */
export function openRoom(
  service: Service,
  primary: Meeting,
  subject: string,
  breakout: Pick<Breakout, 'kind' | 'person_ids'>,
): Room {
  forgetOldRooms(service);
  // In a talk questions go to its moderators. Here people work together, and mostly without one.
  const isTalk = primary.conference_mode !== ConferenceMode.CONVERSATION_MODE;
  const room = newMeeting(findAccount(service.data, primary.organizer_id)!, {
    id: service.newId(),
    subject,
    access_code: primary.access_code,
    conference_mode: ConferenceMode.CONVERSATION_MODE,
    muted: false,
    soft_muted: false,
    chat:
      isTalk && primary.chat === ChatMode.CHAT_MODERATOR ? ChatMode.CHAT_OPEN_AND_PRIVATE_CHAT : primary.chat,
    entry_chime: false,
    waiting_room: false,
    additional_security_type: AdditionalSecurityType.NONE,
    security_code: null,
    dial_in_ids: [],
    participant_limit: primary.participant_limit,
    is_encrypted: primary.is_encrypted === true,
    started_at: new Date().toISOString(),
    breakout: { ...breakout, primary_id: primary.id, closes_at: null, help: null },
  }) as Room;
  service.data.meetings.push(room);
  holdRoom(service, room);
  return room;
}

/** Asks everybody in a room to go back. It ends as soon as they had the time to. */
export function sendBack(service: Service, room: Room): void {
  room.breakout.sends_back = true;
  room.breakout.closes_at = Date.now();
  pushParticipants(service, room, room.participants);
  // the recorder films until the room is closed
  tell(service, room, 'close_breakout', {}, ({ recorder }) => !recorder);
}

export function closeRoom(service: Service, room: Room): void {
  dropRoom(service, room);
  endMeeting(service, room);
}

/** A room is over: its time was up, or a moderator inside has ended it. */
export function leaveClosed(service: Service, room: Room): void {
  const primary = meetingById(service, room.breakout.primary_id);
  dropRoom(service, room);
  if (!primary || isOver(primary)) return;
  tell(service, primary, 'breakout_closed', { breakout_conference_call_id: room.id }, isModerator);
  // fifty rooms close at once: each concerns those who belong to it
  const people = new Set([...room.breakout.person_ids, ...room.participants.map((one) => one.person_id)]);
  pushParticipants(
    service,
    primary,
    primary.participants.filter(({ person_id }) => people.has(person_id)),
  );
  if (roomsOf(service, primary)?.length === 0) pushMeeting(service, primary);
}
