import { isEqual } from 'es-toolkit';
import { ChatMessageActions, type ChatRoom, UnreadMessages } from '@/chat';
import { DashboardStore } from '@/session/dashboard';

type Post = (event: string, data?: object) => void;

/** A room as other sites see it: without what only our own lists need. */
function toldRoom({ id, room_type: _type, slug, organization_id: _company, ...room }: ChatRoom) {
  // As in the chat's own addresses: a name of digits alone would be another room's number.
  return [id, { ...room, path: `/room/${slug && /[^\d]/.test(slug) ? slug : id}` }] as const;
}

/** Team chat as the page around the client follows it, from the first time that it is opened there. */
export class TeamService {
  readonly #post: Post;
  #rooms: readonly ChatRoom[] | undefined;
  #unread: object | undefined;
  readonly #ends: (() => void)[];
  readonly receiveClientBotMessage = ChatMessageActions.receiveClientBotMessage;

  constructor(post: Post) {
    this.#post = post;
    this.#ends = [
      UnreadMessages.listen('CLIENT_BOT_MESSAGE', ({ id, message, room_id }) =>
        post('BOT_MESSAGE', { id, message, room_id }),
      ),
      UnreadMessages.listen('CLIENT_BOT_MESSAGE_REJECTED', ({ id, reason }) =>
        post('BOT_MESSAGE_REJECTED', { id, reason }),
      ),
      UnreadMessages.listen('UNREAD_MESSAGES_CHANGE', this.#tellUnread),
      DashboardStore.listen('DASHBOARD_CHAT_ROOMS_RECEIVED', ({ rooms }) =>
        this.#tellRooms(rooms as readonly ChatRoom[]),
      ),
    ];
  }

  /** Tells all that is known already, to a host that knows nothing of it. */
  start(): void {
    const rooms = this.#rooms;
    this.#rooms = undefined;
    this.#unread = undefined;
    if (rooms) this.#tellRooms(rooms);
    else this.#tellUnread();
  }

  unload(): void {
    for (const end of this.#ends.splice(0)) end();
  }

  #tellRooms(rooms: readonly ChatRoom[]): void {
    if (!isEqual(rooms, this.#rooms)) {
      this.#rooms = rooms;
      this.#post('ROOM_LIST', {
        rooms: Object.fromEntries(rooms.filter(({ slug }) => !slug).map(toldRoom)),
        channels: Object.fromEntries(rooms.filter(({ slug }) => slug).map(toldRoom)),
      });
    }
    this.#tellUnread();
  }

  #tellUnread = (): void => {
    const counts = UnreadMessages.getUnreadMessageMap();
    if (Object.keys(counts).length === 0 || isEqual(counts, this.#unread)) return;
    this.#unread = counts;
    this.#post('UNREAD_MESSAGES', { rooms: counts });
  };
}
