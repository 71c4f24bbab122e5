import type { ReceivedChatMessage } from '../../../../src/chat/messages/ChatMessage';
import type { Channel } from '../../../ground/Cable';
import { Extensions } from '../../../ground/Extensions';
import { perService } from '../../../ground/perService';
import type { Service } from '../../../ground/service';
import type { Where } from '../../../ground/Table';
import { isModerator } from '../../calls/meetings/Participant';
import type { Visit } from '../../calls/meetings/visits';
import type { Account } from '../../people/accounts/Account';
import { pictureAddress } from '../../people/accounts/pictures';
import { findAccount } from '../../people/accounts/rights';
import type { StoredMessage } from './ChatRoom';
import {
  isMember,
  isOfMeeting,
  isVisit,
  maySee,
  personOf,
  type Reader,
  type Room,
  type TeamRoom,
} from './rooms';

interface ChatChannels {
  meeting: Channel<Visit>;
  team: Channel<Account>;
}
/** They are there as soon as the area has started. */
export const channelsOf = perService(() => ({}) as ChatChannels);

const channelOf = (service: Service, room: Room) =>
  channelsOf(service)[isOfMeeting(room) ? 'meeting' : 'team'] as Channel<Reader>;

/** Pushes a message to everybody in the room whom it is meant for. */
export function tellRoom(
  service: Service,
  room: Room,
  push: object,
  isMeant: (reader: Reader) => boolean = () => true,
): void {
  channelOf(service, room).push(push, (reader) => isMember(room, reader) && isMeant(reader));
}

/** The messages of a room that a person may see, as a selection of the table. */
export const seenBy = (room: Room, reader: Reader): { any?: Where<StoredMessage>[] } =>
  !isOfMeeting(room) || (isVisit(reader) && isModerator(reader.participant))
    ? {}
    : { any: [{ moderators_only: { not: true } }, { person_id: personOf(reader) }] };

export function messageDocument(
  service: Pick<Service, 'data' | 'files'>,
  { account_id, ...message }: StoredMessage,
): ReceivedChatMessage {
  const picture_url = pictureAddress(service, findAccount(service.data, account_id)?.picture);
  return { ...message, picture_url };
}

/** Other areas hear here of what was written in a company's rooms, when all that belongs to it is there. */
export const teamMessages = new Extensions<(room: TeamRoom, message: StoredMessage) => void>();

/**
 * Keeps a message in the name of whoever wrote it, and brings it to those who may see it. `attach` keeps what belongs to
 * it: both are there, or neither.
 */
export function addMessage(
  service: Service,
  room: Room,
  writer: Reader,
  words: Pick<StoredMessage, 'uuid' | 'content' | 'message_type'> & Partial<StoredMessage>,
  attach?: (message: StoredMessage) => void,
): StoredMessage {
  const person = isVisit(writer)
    ? {
        account_id: writer.participant.account_id,
        participant_id: writer.participant.id,
        name: writer.participant.name,
        ...(isModerator(writer.participant) && { from_moderator: true }),
      }
    : { account_id: writer.id, participant_id: null, name: writer.person.name };
  const message: StoredMessage = {
    id: service.newId(),
    chat_room_id: room.id,
    timestamp: new Date().toISOString(),
    person_id: personOf(writer),
    ...person,
    ...(isOfMeeting(room) && room.members && { private: true }),
    ...(isOfMeeting(room) && !room.members && room.meeting.chat === 'moderator' && { moderators_only: true }),
    ...words,
  };
  service.transaction(() => {
    service.tables.messages.put(message);
    attach?.(message);
  });
  tellMessage(service, room, message);
  if (!isOfMeeting(room))
    setImmediate(() => {
      for (const hear of teamMessages.of(service)) hear(room, message);
    });
  return message;
}

export const tellMessage = (
  service: Service,
  room: Room,
  message: StoredMessage,
  isMeant: (reader: Reader) => boolean = () => true,
): void =>
  tellRoom(
    service,
    room,
    { event: 'update_chat', message: messageDocument(service, message) },
    (reader) => maySee(message, reader) && isMeant(reader),
  );

export function removeMessage(service: Service, room: Room, id: number): void {
  const isGone = service.tables.messages.remove({ id, chat_room_id: room.id }) > 0;
  if (!isGone) return;
  tellRoom(service, room, { event: 'DELETE', message: { id } });
  for (const { who, push } of channelOf(service, room).subscribers) {
    // first, for the channel carries everybody's rooms
    if (!isMember(room, who)) continue;
    const { message_id = 0 } = readMark(service, room, personOf(who)) ?? {};
    if (message_id >= id) continue;
    // it was counted as new
    const account_id = isVisit(who) ? who.participant.account_id : who.id;
    push({ event: 'message_read', account_id, message: { [room.id]: countUnread(service, room, who) } });
  }
}

/** How many messages a person hasn't seen there. What they wrote themselves they know, and signs are none. */
export function countUnread(service: Pick<Service, 'tables'>, room: Room, reader: Reader): number {
  const person_id = personOf(reader);
  const { message_id = 0 } = readMark(service, room, person_id) ?? {};
  return service.tables.messages.count(
    {
      chat_room_id: room.id,
      id: { above: message_id },
      person_id: { not: person_id },
      is_reaction: { not: true },
    },
    seenBy(room, reader),
  );
}

/** Notes that a person has seen everything in a room up to this message. */
export function markRead(service: Service, room: Room, person_id: number, message_id: number): void {
  const id = readMark(service, room, person_id)?.id ?? service.newId();
  service.tables.readMarks.put({ id, chat_room_id: room.id, person_id, message_id });
}

/** Whoever comes into a channel begins with what is written from then on. */
export function beginReading(service: Service, room: TeamRoom, { person }: Account): void {
  const newest = service.tables.messages.last({ chat_room_id: room.id });
  if (newest) markRead(service, room, person.id, newest.id);
}
/** Nothing is new any more in a room that somebody has left. */
export const endReading = (service: Service, room: TeamRoom, { id: account_id }: Account): void =>
  channelsOf(service).team.push(
    { event: 'message_read', account_id, message: { [room.id]: 0 } },
    ({ id }) => id === account_id,
  );

export const readMark = ({ tables }: Pick<Service, 'tables'>, { id }: Room, person_id: number) =>
  tables.readMarks.last({ chat_room_id: id, person_id });
