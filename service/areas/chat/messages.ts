/*
 * Keeps the messages of each chat room in the service's data and pushes every change to the
 * readers it concerns. A new message is built, appended to its room's list, turned into the form
 * that clients get, and sent over the meeting or the team channel, depending on the room. Both
 * channels have to be handed over with keepChannels before anything is pushed. Who may see a
 * message is asked anew for each reader, when pushing as well as when counting.
 */
import type { ReceivedChatMessage } from '../../../src/chat/messages/ChatMessage';
import type { Channel } from '../../ground/Cable';
import type { Service } from '../../ground/service';
import type { Account } from '../accounts/Account';
import { pictureAddress } from '../accounts/pictures';
import { findAccount } from '../accounts/rights';
import { isModerator } from '../meetings/Participant';
import type { Visit } from '../meetings/visits';
import type { StoredMessage } from './ChatRoom';
import { isMember, isOfMeeting, isVisit, maySee, personOf, type Reader, type Room } from './rooms';

export interface ChatChannels {
  meeting: Channel<Visit>;
  team: Channel<Account>;
}
/**
 * Held by cable, so that several services in one process keep their channels apart and an entry
 * goes with its cable.
 */
const opened = new WeakMap<Service['cable'], ChatChannels>();
export const keepChannels = ({ cable }: Service, channels: ChatChannels) => opened.set(cable, channels);

/** Pushes to everybody in the room whom it is meant for. */
export function tellRoom(
  { cable }: Service,
  room: Room,
  push: object,
  isMeant: (reader: Reader) => boolean = () => true,
): void {
  // Throws if keepChannels hasn't run for this cable.
  const channel = opened.get(cable)![isOfMeeting(room) ? 'meeting' : 'team'] as Channel<Reader>;
  channel.push(push, (reader) => isMember(room, reader) && isMeant(reader));
}

export function messagesOf({ data }: Pick<Service, 'data'>, { id }: Pick<Room, 'id'>): StoredMessage[] {
  // The first request creates the list, even if it is only for counting. Callers get the stored
  // array itself, so their push and splice change the data.
  data.chat.messages[id] ??= [];
  return data.chat.messages[id];
}

export function messageDocument(
  service: Pick<Service, 'data' | 'files'>,
  { id: chat_room_id }: Pick<Room, 'id'>,
  { account_id, ...message }: StoredMessage,
): ReceivedChatMessage {
  // Looked up at each call, so old messages show the writer's present picture. The account's
  // number serves only for this and isn't sent.
  const picture_url = pictureAddress(service, findAccount(service.data, account_id)?.picture);
  return { ...message, chat_room_id, picture_url };
}

/** Keeps a message in the name of whoever wrote it, and brings it to those who may see it. */
export function addMessage(
  service: Service,
  room: Room,
  writer: Reader,
  words: Pick<StoredMessage, 'uuid' | 'content' | 'message_type'> & Partial<StoredMessage>,
): StoredMessage {
  const person = isVisit(writer)
    ? {
        account_id: writer.participant.account_id,
        participant_id: writer.participant.id,
        name: writer.participant.name,
        ...(isModerator(writer.participant) && { from_moderator: true }),
      }
    : { account_id: writer.id, participant_id: null, name: writer.person.name };
  // The words come last, so a caller can override anything worked out here, such as name or
  // timestamp. Marks that don't apply are left out, not set to false.
  const message: StoredMessage = {
    id: service.newId(),
    timestamp: new Date().toISOString(),
    person_id: personOf(writer),
    ...person,
    ...(isOfMeeting(room) && room.members && { private: true }),
    ...(isOfMeeting(room) && !room.members && room.meeting.chat === 'moderator' && { moderators_only: true }),
    ...words,
  };
  messagesOf(service, room).push(message);
  tellMessage(service, room, message);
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
    { event: 'update_chat', message: messageDocument(service, room, message) },
    (reader) => maySee(message, reader) && isMeant(reader),
  );

export function removeMessage(service: Service, room: Room, id: number): void {
  const messages = messagesOf(service, room);
  const place = messages.findIndex((message) => message.id === id);
  // Without this, splice(-1, 1) would remove the room's latest message.
  if (place === -1) return;
  messages.splice(place, 1);
  // This goes to every member, even those who couldn't see the message, and so carries nothing but
  // its id.
  tellRoom(service, room, { event: 'DELETE', message: { id } });
}

/** How much somebody hasn't seen there. What they wrote themselves they know. */
export function countUnread(service: Pick<Service, 'data'>, room: Room, reader: Reader): number {
  const person = personOf(reader);
  // Without a mark everything counts as new. This relies on ids that grow: with a mark at 912, the
  // messages 913 and 914 by others make 2.
  const last = service.data.chat.read[room.id]?.[person] ?? 0;
  return messagesOf(service, room).filter(
    (message) => message.id > last && message.person_id !== person && maySee(message, reader),
  ).length;
}
