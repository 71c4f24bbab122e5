/*
 * Carries out what subscribers of a chat channel send: posting a message, showing that they are
 * writing, and noting how far they have read. Each action finds the room by its id and checks the
 * person's rights there before it stores or pushes anything. A post that fails is answered with an
 * error push that names its uuid, whereas the other two actions throw a refusal. Storing, counting
 * and delivering are left to the message functions.
 */
import { z } from 'zod';
import { CHAT_MESSAGE_MAX_LENGTH } from '../../../../src/core/constants';
import { getReactionEmoji, plainLine } from '../../../../src/core/validation';
import type { Subscriber } from '../../../ground/Cable';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { addMessage, countUnread, markRead, readMark, tellMessage, tellRoom } from './messages';
import {
  findRoom,
  isOfMeeting,
  isVisit,
  mayReact,
  mayRead,
  maySee,
  mayWrite,
  personOf,
  type Reader,
} from './rooms';

/**
 * The text is trimmed before it is measured, so blanks around it don't count towards the greatest
 * length.
 */
const Words = z.object({
  // a message of invisible characters would be an empty line
  content: z
    .string()
    .trim()
    .max(CHAT_MESSAGE_MAX_LENGTH)
    .refine((text) => plainLine(text) !== ''),
  uuid: z.uuid(),
  room_id: z.coerce.number(),
});
const InRoom = z.object({ room_id: z.coerce.number() });
const Seen = z.object({ room_id: z.coerce.number(), message_id: z.coerce.number() });

/** The most messages that a person writes in this number of seconds; reactions come quickly. */
const MOST = 20;
const MOST_SECONDS = 10;
/** The same words again and again are noise. */
const MOST_REPEATED = 5;
const REPEATED_SECONDS = 60;

/** What people do in the rooms of a chat channel. Who they are, their subscription knows. */
export function chatPerforms<Who extends Reader>(service: Service) {
  const { tables, limits } = service;

  /** Takes a message, or gives the id of the text that says why not. */
  function post(writer: Reader, sent: unknown): string | undefined {
    // Parsed without throwing, so that a malformed message ends in the same error text as a
    // missing room or a missing right.
    const words = Words.safeParse(sent);
    const room = words.success ? findRoom(service, words.data.room_id) : undefined;
    // Settled before the rights, because it chooses between them. In the room of the whole meeting
    // a reaction needs only membership, so it passes even where the chat is closed to words.
    const isReaction = words.success && getReactionEmoji(words.data.content) !== undefined;
    if (!words.success || !room || !(isReaction ? mayReact(room, writer) : mayWrite(room, writer)))
      return 'chat.error.chat_message_failed';
    const { content, uuid } = words.data;
    const person = personOf(writer);
    // Searched by writer as well as uuid, so somebody else's message with the same uuid isn't
    // taken for a repeat. It comes before the limits, so sending again uses up nothing.
    const held = tables.messages
      .find({ uuid, person_id: person })
      .find((one) => one.chat_room_id === room.id);
    // The sender hasn't heard that it arrived, and sent it again.
    if (held) {
      tellMessage(service, room, held, (reader) => personOf(reader) === person);
      return undefined;
    }
    // Turns the exception of the limiter into a plain false. The key names the person and not the
    // room: 12 messages in one room and 8 in another within ten seconds count as 20 together.
    const counts = (key: string, most: number, seconds: number) => {
      try {
        limits.count(`${key} of ${person}`, most, seconds);
        return true;
      } catch {
        return false;
      }
    };
    if (!counts('messages', MOST, MOST_SECONDS)) return 'chat.error.frequent_messages';
    // Only the first 100 characters go into the key, so long texts that begin alike count as the
    // same. Reactions are exempt, as the same sign is often repeated.
    if (!isReaction && !counts(`"${content.slice(0, 100)}"`, MOST_REPEATED, REPEATED_SECONDS))
      return 'chat.error.repeated_messages';
    // For a reaction, the false overrides the moderators-only mark that addMessage would set.
    // `is_reaction` is true only in meetings; in a company's room a lone emoji is an ordinary
    // message and counts as unread.
    addMessage(service, room, writer, {
      content,
      uuid,
      message_type: 'user_message',
      ...(isReaction && { moderators_only: false, is_reaction: isOfMeeting(room) }),
    });
    return undefined;
  }

  return {
    post_message: ({ who, push }: Subscriber<Who>, sent: { uuid?: unknown }) => {
      const error = post(who, sent);
      if (error) push({ event: 'chat_error', message: { uuid: String(sent.uuid), error } });
    },

    write_message: ({ who }: Subscriber<Who>, sent: object) => {
      const room = findRoom(service, InRoom.parse(sent).room_id);
      if (!room || !mayWrite(room, who)) throw new Refusal(403, 'You may not write there.');
      const person_id = personOf(who);
      // Applies to the room of the whole meeting alone, whose id is the meeting's. In a private
      // room of the same meeting the other member is still told.
      const isForModerators = isVisit(who) && room.id === who.meeting.id && who.meeting.chat === 'moderator';
      tellRoom(
        service,
        room,
        { event: 'writing', data: { room_id: room.id, person_id } },
        (reader) =>
          personOf(reader) !== person_id &&
          (!isForModerators || (isVisit(reader) && reader.participant.role !== 'participant')),
      );
      return false;
    },

    update_last_chat_message_read: ({ who, channel, session }: Subscriber<Who>, sent: object) => {
      // An administrator who looks through the account reads nothing in its owner's place.
      if (session.administrator) return;
      const { room_id, message_id } = Seen.parse(sent);
      const room = findRoom(service, room_id);
      if (!room || !mayRead(room, who)) throw new Refusal(403, 'You may not read there.');
      const message = tables.messages.get(message_id);
      const person = personOf(who);
      // A mark only moves forward: with the mark at 40, a late report of 35 changes nothing.
      // Without a mark the comparison starts from 0.
      const isNew = message_id > (readMark(service, room, person)?.message_id ?? 0);
      // An id that belongs to no message also fails the comparison of rooms, so maySee isn't
      // reached without a message.
      if (!isNew || message?.chat_room_id !== room.id || !maySee(message, who)) return;
      markRead(service, room, person, message_id);
      const account_id = isVisit(who) ? who.participant.account_id : who.id;
      // A guest without an account keeps the mark just stored, but gets no push, which is
      // addressed by account.
      if (account_id === null) return;
      // Goes to all of this person's subscriptions on the channel, so their other pages show the
      // new count too.
      channel.push(
        { event: 'message_read', account_id, message: { [room.id]: countUnread(service, room, who) } },
        (reader) => personOf(reader) === person,
      );
    },
  };
}
