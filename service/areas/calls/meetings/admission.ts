import { AdditionalSecurityType, WaitingRoomStatus } from '../../../../src/core/constants/meetings';
import { isOpen, isOver, type Meeting } from './Meeting';
import { onAirSince } from './onAir';
import { isModerator, type Participant } from './Participant';

/** The meeting is there for them: a moderator may open it at any time. */
export const isActiveFor = (meeting: Meeting, participant: Participant) =>
  !isOver(meeting) && (isModerator(participant) || isOpen(meeting));

/** Whether they have shown what the meeting asks for beside its access code. */
export const hasPassed = (meeting: Meeting, participant: Participant) =>
  participant.passed ||
  isModerator(participant) ||
  meeting.additional_security_type === AdditionalSecurityType.NONE;

const isUninvited = ({ role, rsvp }: Participant) => role === 'participant' && rsvp === null;

/** Whether a host has to let them in. At a webinar that is whoever comes by its code, which all who watch it know. */
export const needsAdmission = (meeting: Meeting, participant: Participant) =>
  meeting.waiting_room || (meeting.is_webinar && isUninvited(participant));

/** Whether they only watch a webinar: they neither lead it, nor were they invited to speak, or let in since. */
export const isAudience = (participant: Participant) =>
  isUninvited(participant) &&
  (participant.webinar_registration !== undefined ||
    participant.waiting_room_status !== WaitingRoomStatus.ADMITTED);

/** Whether only a moderator gives them the word: in a talk, and when they have registered for a webinar to watch it. */
export const isSilenced = ({ muted }: Meeting, participant: Participant) =>
  !isModerator(participant) && (muted || participant.webinar_registration !== undefined);

/** In front of the door, or sent there again. */
export const isWaiting = ({ waiting_room_status }: Participant) =>
  waiting_room_status !== null && waiting_room_status !== WaitingRoomStatus.ADMITTED;

/** Has somebody wait whom nothing lets past the door any more, also with a page that they opened before. */
export function holdAtDoor(meeting: Meeting, participant: Participant): void {
  const isFree = participant.inside > 0 || isModerator(participant) || isWaiting(participant);
  if (!isFree && needsAdmission(meeting, participant))
    participant.waiting_room_status = WaitingRoomStatus.WAITING;
}

/**
 * Whether a lock concerns them. It stops nobody whose page was open before, nobody who is in, and nobody whom a host
 * has let in since. Nor does it stop the recorder, which a host has called.
 */
export const passesLock = (
  { locked }: Meeting,
  { visit, inside, recorder, last_open_visit = 0 }: Participant,
) => !locked || recorder || inside > 0 || visit <= last_open_visit;

const isFull = ({ participants, participant_limit }: Meeting) =>
  participants.filter(({ viewing_call, recorder }) => viewing_call && !recorder).length >= participant_limit;

/** Whether they may know who is there and what is said: whatever else holds them up, they can be let in. */
export const mayListen = (meeting: Meeting, participant: Participant) =>
  isActiveFor(meeting, participant) &&
  hasPassed(meeting, participant) &&
  !participant.blocked &&
  !participant.watches &&
  !participant.moved_on &&
  !isWaiting(participant) &&
  (isModerator(participant) || passesLock(meeting, participant));

/** Whether they may take part: hear, speak, show and be seen. */
export const mayEnter = (meeting: Meeting, participant: Participant) =>
  mayListen(meeting, participant) &&
  (participant.inside > 0 || participant.recorder || participant.role === 'organizer' || !isFull(meeting));

/**
 * Whether those who watch the stream may read what is written to all, and vote. What lies behind a passcode or a waiting
 * room stays there; for a webinar they have registered instead.
 */
export const maySitBeside = (meeting: Meeting, participant: Participant) =>
  !participant.blocked && (meeting.is_webinar || (hasPassed(meeting, participant) && !meeting.waiting_room));

/** Whether they watch the stream while there is one, and may read along. They take no part in anything else. */
export const sitsBeside = (meeting: Meeting, participant: Participant) =>
  participant.watches === true &&
  !isOver(meeting) &&
  onAirSince(meeting) !== undefined &&
  maySitBeside(meeting, participant);
