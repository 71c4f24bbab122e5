/*
 * Decides who may see a stored file and who may change it. Both questions turn on the chat room
 * the file belongs to, if it has one, and on the person behind the reader or session. Seeing
 * reaches further than changing: a readable message opens a file to others, but never makes it
 * theirs.
 */
import type { Session } from '../../../ground/Sessions';
import type { Service } from '../../../ground/service';
import { meetingById } from '../../calls/meetings/findMeeting';
import { participantOf } from '../../calls/meetings/visits';
import { findRoom, mayRead, maySee, personOf, type Reader, readerOf } from '../../talk/chat/rooms';
import type { StoredFile } from './StoredFile';

type Books = Pick<Service, 'data' | 'tables'>;

const roomOf = (service: Books, { chat_room_id }: StoredFile) =>
  chat_room_id === null ? undefined : findRoom(service, chat_room_id);

/** Whether it is their own, or hangs from a message that they may see. */
export function mayHave(service: Books, file: StoredFile, reader: Reader): boolean {
  if (file.person_id === personOf(reader)) return true;
  const room = roomOf(service, file);
  if (!room || !mayRead(room, reader)) return false;
  // The message must also be in the file's own room; without a message the comparison fails and
  // the answer is no.
  const message = service.tables.messages.get(file.chat_message_id ?? 0);
  return message?.chat_room_id === room.id && maySee(message, reader);
}

/** A file may be changed by the person who uploaded it, guests too. */
export function owns(service: Books, file: StoredFile, session: Session): boolean {
  // For somebody signed in the account alone decides. Only guests are looked up through the room,
  // or through the meeting if there is no room.
  if (session.accountId !== undefined) return file.account_id === session.accountId;
  const room = roomOf(service, file);
  if (!room) {
    const meeting = meetingById(service, file.conference_call_id);
    return meeting !== undefined && participantOf(meeting, session)?.person_id === file.person_id;
  }
  const reader = readerOf(service, room, session);
  return reader !== undefined && file.person_id === personOf(reader);
}
