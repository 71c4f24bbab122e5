import { type ChatMessage, isPending } from './ChatMessage';

/** What the page holds of one room. */
export interface RoomMessages {
  /** Sorted by time, then by number; what is still being sent stands at the end. */
  readonly messages: readonly ChatMessage[];
  readonly isLoading: boolean;
  readonly error: unknown;
  readonly hasOlder: boolean;
  /**
   * The newest message that was held when the connection began anew, or the room no longer told of its messages. Later
   * ones may have been missed since, until they have been asked for.
   */
  readonly knownUntil: number | undefined;
}

export const EMPTY_ROOM: RoomMessages = {
  messages: [],
  isLoading: false,
  error: undefined,
  hasOlder: true,
  knownUntil: undefined,
};

function inOrder(a: ChatMessage, b: ChatMessage): number {
  const pending = Number(isPending(a)) - Number(isPending(b));
  if (pending !== 0 || isPending(a)) return pending;
  return a.created_date - b.created_date || Number(a.id) - Number(b.id);
}

/**
 * Puts messages in their places. What was held of them goes, also the copy that was shown while a message was on its
 * way: it is known by the message's uuid.
 */
export function putMessages(
  held: readonly ChatMessage[],
  added: readonly ChatMessage[],
): readonly ChatMessage[] {
  const replaced = new Set<unknown>(added.flatMap(({ id, uuid = id }) => [id, uuid]));
  return [...held.filter(({ id }) => !replaced.has(id)), ...added].sort(inOrder);
}

/** The newest that the service knows of. */
export const newestSent = (messages: readonly ChatMessage[]): ChatMessage | undefined =>
  messages.findLast((message) => !isPending(message));
