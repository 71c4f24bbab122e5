/*
 * Keeps the chat rooms in a slice read from `/chat_rooms` and derives the lists that the screens
 * show. A filled `slug` makes a room a channel; the others are conversations, which have no name
 * of their own and are named and sorted by their members. New or changed rooms have their `slug`
 * checked by `validateRecord`.
 */
import { ChatRoomType } from '@/core/constants';
import { compareNames } from '@/core/formats/compareNames';
import { ResourceSlice, type Selector, type SliceInput, type SliceState } from '@/core/slices';
import type { ChatRoom, ChatRoomMember } from './ChatRoom';

/**
 * The `!` holds only for rooms already filtered by `slug`, as in `getChannels`.
 */
const bySlug = (a: ChatRoom, b: ChatRoom) => compareNames(a.slug!, b.slug!);

/** The company's chat rooms: its channels, and the conversations of the signed-in person. */
class ChatRooms extends ResourceSlice<ChatRoom> {
  constructor() {
    super('chatRooms', { path: '/chat_rooms' });
  }

  /** What a conversation is called: everybody in it but the reader. `own` names the one with oneself. */
  getListOfNames = (
    accounts: readonly Pick<ChatRoomMember, 'id' | 'name'>[],
    ownId?: number,
    own = (name: string) => `${name} (You)`,
  ): string => {
    const [first] = accounts;
    // Without this case a conversation with oneself would have an empty name, as the filter below
    // drops the reader: Ann alone becomes "Ann (You)".
    if (accounts.length === 1 && first!.id === ownId) return own(first!.name);
    return accounts
      .filter(({ id }) => id !== ownId)
      .map(({ name }) => name)
      .join(', ');
  };

  getChannels(): Selector<readonly ChatRoom[]> {
    // `filter` returns a new array, so the sort in place doesn't reorder the slice's own list.
    return this.select((rooms) => rooms.filter(({ slug }) => slug).sort(bySlug));
  }

  getDirectMessagingRooms(ownId?: number): Selector<readonly ChatRoom[]> {
    return this.select((rooms) =>
      rooms
        .filter(({ slug }) => !slug)
        .map((room) => ({ room, name: this.getListOfNames(room.accounts, ownId) }))
        .sort((a, b) => compareNames(a.name, b.name))
        .map(({ room }) => room),
    );
  }

  /** The conversations with any of these people, those with most of them first. */
  searchByAccountIDs(): (state: SliceState, accountIds: readonly number[]) => readonly ChatRoom[] {
    let last: { asked: string; select: Selector<readonly ChatRoom[]> } | undefined;
    return (state, accountIds) => {
      const asked = accountIds.join();
      // The selector is kept while the ids join to the same text: [3, 5] asked twice reuses it,
      // [5, 3] builds another.
      if (last?.asked !== asked) last = { asked, select: this.#sharedWith(new Set(accountIds)) };
      return last.select(state);
    };
  }

  #sharedWith = (wanted: ReadonlySet<number>) =>
    this.select((rooms) =>
      rooms
        .filter(({ room_type }) => room_type === ChatRoomType.PRIVATE_CHAT)
        .map((room) => ({ room, shared: room.accounts.filter(({ id }) => wanted.has(id)).length }))
        .filter(({ shared }) => shared > 0)
        .sort((a, b) => b.shared - a.shared)
        .map(({ room }) => room),
    );

  /**
   * Returns the key of an error text, or undefined when the record may pass. "team-42" passes,
   * "42" has no letter, "Team" has a character outside the set.
   */
  override validateRecord({ slug }: SliceInput<ChatRoom>): string | undefined {
    if (typeof slug !== 'string') return undefined;
    if (slug === '') return 'chat_rooms.errors.slug_blank';
    if (/[^a-z0-9-]/.test(slug)) return 'chat_rooms.errors.slug_invalid_chars';
    // Channel "42" and room 42 would share one address.
    return /[a-z]/.test(slug) ? undefined : 'chat_rooms.errors.slug_no_letter';
  }
}

export const chatRooms = new ChatRooms();
