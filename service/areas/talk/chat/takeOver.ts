import type { ReadMark, StoredMessage } from './ChatRoom';

/** How an older release kept the chat: all of it in memory, by room. */
interface OldChat {
  messages: Record<string, Omit<StoredMessage, 'chat_room_id'>[]>;
  /** The last message read, by room and person. */
  read: Record<string, Record<string, number>>;
}

export const oldMessages = ({ messages }: OldChat): StoredMessage[] =>
  Object.entries(messages).flatMap(([room, held]) =>
    held.map((message) => ({ ...message, chat_room_id: Number(room) })),
  );

export const oldMarks = ({ read }: OldChat): ReadMark[] =>
  Object.entries(read)
    .flatMap(([room, marks]) =>
      Object.entries(marks).map(([person, last]) => [room, person, last].map(Number)),
    )
    .map(([chat_room_id, person_id, message_id], index) => ({
      id: index + 1,
      chat_room_id: chat_room_id!,
      person_id: person_id!,
      message_id: message_id!,
    }));
