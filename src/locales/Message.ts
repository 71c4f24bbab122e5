import type { MessageId } from './MessageId';

/** Words that came ready-made from the service or a person. They are shown as they stand, never looked up. */
export interface ServerText {
  readonly text: string;
}

export type PlainValue = string | number | boolean | Date | null | undefined;

/** A text with the values for its placeholders, to be handed on and shown elsewhere. */
export interface FilledMessage {
  readonly id: MessageId;
  readonly values?: Readonly<Record<string, PlainValue>>;
  /** What is said when no table holds the id. */
  readonly or?: Message;
}

/** Whatever can be said to a person: a text of the tables, with or without its values, or the service's own. */
export type Message = MessageId | FilledMessage | ServerText;

export const serverText = (text: string): ServerText => ({ text });

/** Refuses a beginning that no id has. */
type Beginning<P extends string> = Extract<MessageId, `${P}${string}`> extends never ? never : P;

/**
 * The text for a value that the service may add to: a country, a region, a status. Where the tables hold no id
 * for the value, `or` is said instead. A value of a known union needs no such care: `stats.region.${region}`.
 */
export const messageFor = <P extends string>(
  beginning: P & Beginning<P>,
  value: string | number,
  or: Message,
): FilledMessage => ({ id: `${beginning}${value}` as MessageId, or });

/** A name that the service keeps: the id of a text, or the words that somebody has written. */
export const nameText = (name: string, words = name): FilledMessage => ({
  id: name as MessageId,
  or: serverText(words),
});

const ID = /^[\w-]+(\.[\w-]+)+$/;

/** What a store gives as its error: the id of a text, or the service's own words. An unknown id is never shown. */
export const errorText = (error: string): Message =>
  ID.test(error) ? { id: error as MessageId, or: 'errors.generic_error' } : serverText(error);
