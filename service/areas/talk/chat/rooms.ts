import type { Session } from '../../../ground/Sessions';
import type { Service } from '../../../ground/service';
import { mayEnter } from '../../calls/meetings/admission';
import { meetingById } from '../../calls/meetings/findMeeting';
import type { Meeting } from '../../calls/meetings/Meeting';
import { isModerator, type Participant } from '../../calls/meetings/Participant';
import { follows, isValid } from '../../calls/meetings/pushes';
import { participantOf, type Visit } from '../../calls/meetings/visits';
import type { Account } from '../../people/accounts/Account';
import { findAccount } from '../../people/accounts/rights';
import type { ChatRoomRecord, StoredMessage } from './ChatRoom';
import { isFollowing } from './followers';

/** Who reads or writes: in a meeting its visitor, in a company the account. */
export type Reader = Visit | Account;

export interface MeetingRoom {
  id: number;
  meeting: Meeting;
  /** The two people whom it belongs to; nothing for the room of the whole meeting. */
  members: readonly number[] | undefined;
}
export interface TeamRoom {
  id: number;
  team: ChatRoomRecord;
}
export type Room = MeetingRoom | TeamRoom;

export const isVisit = (reader: Reader): reader is Visit => 'participant' in reader;
export const isOfMeeting = (room: Room): room is MeetingRoom => 'meeting' in room;
export const personOf = (reader: Reader): number =>
  isVisit(reader) ? reader.participant.person_id : reader.person.id;

export function findRoom(service: Pick<Service, 'data' | 'tables'>, id: unknown): Room | undefined {
  const record = service.data.chat.rooms.find((room) => String(room.id) === String(id));
  if (record?.organization_id) return { id: record.id, team: record };
  const meeting = meetingById(service, record ? record.conference_call_id : id);
  return meeting && { id: record?.id ?? meeting.id, meeting, members: record?.participant_ids };
}

/** Who this browser is in the room. */
export function readerOf({ data }: Pick<Service, 'data'>, room: Room, session: Session): Reader | undefined {
  if (!isOfMeeting(room)) return findAccount(data, session.accountId);
  const participant = participantOf(room.meeting, session);
  return participant && { meeting: room.meeting, participant, number: participant.visit };
}

/** Where there is no place left, nobody reads along either, but for those who watch the stream. */
const mayFollow = (visit: Visit) =>
  follows(visit) && (visit.participant.watches || mayEnter(visit.meeting, visit.participant));

/** Whether what is written there comes to them by itself. Whoever waits at the door hears those who write to them. */
export function isMember(room: Room, reader: Reader): boolean {
  if (!isOfMeeting(room)) return !isVisit(reader) && room.team.account_ids!.includes(reader.id);
  if (!isVisit(reader) || reader.meeting !== room.meeting) return false;
  const { id, blocked } = reader.participant;
  return room.members ? isValid(reader) && !blocked && room.members.includes(id) : mayFollow(reader);
}

/** Everybody in a company may look into its channels before they join, but nobody into a meeting. */
export const mayRead = (room: Room, reader: Reader): boolean =>
  (isMember(room, reader) && (!isVisit(reader) || isFollowing(reader.participant))) ||
  (!isOfMeeting(room) &&
    !isVisit(reader) &&
    room.team.slug !== undefined &&
    room.team.organization_id === reader.organization_id);

/** Messages for the moderators are only seen by them, and by the person who wrote them. */
export const maySee = (message: StoredMessage, reader: Reader): boolean =>
  !message.moderators_only ||
  message.person_id === personOf(reader) ||
  (isVisit(reader) && isModerator(reader.participant));

function allowsChat({ chat }: Meeting, participant: Participant): boolean {
  if (isModerator(participant)) return true;
  return chat !== 'closed' && (chat !== 'user' || participant.account_id !== null);
}

export function mayWrite(room: Room, reader: Reader): boolean {
  if (!isMember(room, reader)) return false;
  if (!isOfMeeting(room) || !isVisit(reader)) return true;
  const { meeting, members } = room;
  if (!follows(reader) || !allowsChat(meeting, reader.participant)) return false;
  return !members || mayBePrivate(meeting, members);
}

/** A sign isn't a word: whoever is in the meeting gives it to all of them, whoever may write. */
export const mayReact = (room: Room, reader: Reader): boolean =>
  isOfMeeting(room) && !room.members ? isMember(room, reader) : mayWrite(room, reader);

/** Participants write to each other alone where the meeting allows it, and to its moderators always. */
export const mayBePrivate = (meeting: Meeting, members: readonly number[]): boolean =>
  meeting.chat === 'open_and_private_chat' ||
  meeting.participants.some((one) => members.includes(one.id) && isModerator(one));

/** Files are kept to moderators while there is one speaker. */
export const mayAttach = (room: Room, reader: Reader): boolean =>
  mayWrite(room, reader) &&
  (!isVisit(reader) ||
    isModerator(reader.participant) ||
    !['Q_AND_A_MODE', 'PRESENTATION_MODE'].includes(reader.meeting.conference_mode));
