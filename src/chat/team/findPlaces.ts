/*
 * Builds the places one can write to and picks the best of them for a typed text. placesOf lists
 * the rooms first, then the colleagues not yet met in a small private chat; rank drops places
 * whose name lacks the text, then scores, sorts and cuts the rest.
 */
import { ChatRoomType } from '@/core/constants';
import { compareNames } from '@/core/formats/compareNames';
import type { ChatParticipant, ChatRoom } from '../rooms/ChatRoom';
import { chatRooms } from '../rooms/chatRooms';
import { faceOf } from './colleagues';

/** A place to write: a room, or a colleague with whom there is none yet. */
export interface Place {
  /**
   * The prefix keeps a room and a person with the same number apart, as in "room 5" and "person
   * 5".
   */
  readonly key: string;
  readonly name: string;
  readonly note?: string | undefined;
  readonly picture?: string | null | undefined;
  readonly room?: ChatRoom;
  readonly accountId?: number;
}

const SHOWN = 8;

export function placesOf(
  rooms: readonly ChatRoom[],
  people: readonly ChatParticipant[],
  ownId: number | undefined,
  own?: (name: string) => string,
): readonly Place[] {
  const met = new Set<number>();
  const places = rooms.map((room): Place => {
    const { id, slug, description, accounts, room_type } = room;
    if (room_type !== ChatRoomType.PRIVATE_CHAT)
      return { key: `room ${id}`, room, name: slug ?? '', note: description ?? undefined };
    const other = faceOf(accounts, ownId);
    // Somebody met only in a larger private chat is still offered as a person.
    if (other && accounts.length <= 2) met.add(other.id);
    const name = chatRooms.getListOfNames(accounts, ownId, own);
    return { key: `room ${id}`, room, name, picture: other?.picture_url };
  });
  const others = people
    .filter(({ account_id }) => account_id !== ownId && !met.has(account_id))
    .map(({ account_id, name, email, picture_url }): Place => {
      return { key: `person ${account_id}`, accountId: account_id, name, note: email, picture: picture_url };
    });
  return [...places, ...others];
}

/** The best few: those that begin with the words, then what is new, then where one was last. */
export function rank(
  places: readonly Place[],
  typed: string,
  unread: Readonly<Record<number, number>>,
  recent: readonly number[],
): readonly Place[] {
  // Channels are shown with a hash but named without it, so "# Dev" is looked for as "dev".
  const words = typed.trim().toLowerCase().replace(/^#\s*/, '');
  const [current] = recent;
  const scored = places.flatMap((place) => {
    const name = place.name.toLowerCase();
    const at = name.indexOf(words);
    if (at < 0) return [];
    const id = place.room?.id;
    // The place where people are already isn't offered.
    if (!words && id === current) return [];
    // "an" starts a word in "mary-ann" but not in "joanna".
    const isWordStart = at === 0 || /[\s,-]/.test(name[at - 1]!);
    const last = id === undefined ? -1 : recent.indexOf(id);
    // The start of a word outweighs the rest, which adds up to 315 at most. An unread channel at
    // index 2 of recent, matched at a word's start, gets 1000 + 200 + 98 + 10 = 1308.
    const score =
      (isWordStart ? 1000 : 0) +
      (id !== undefined && unread[id] ? 200 : 0) +
      (last < 0 ? 0 : 100 - last) +
      (place.room ? 10 : 0) +
      (place.room?.room_type === ChatRoomType.PRIVATE_CHAT ? 5 : 0);
    return [{ place, score }];
  });
  return scored
    .sort((a, b) => b.score - a.score || compareNames(a.place.name, b.place.name))
    .slice(0, SHOWN)
    .map(({ place }) => place);
}
