/**
 * The first letters of a text, without the others in memory: a mere part of a text holds on to all of it. For what is
 * kept of texts that strangers may make as long as they like.
 */
export const beginningOf = (text: string, most: number): string =>
  text.length <= most ? text : copyOf(text.slice(0, most));

export const copyOf = (text: string): string => Buffer.from(text, 'utf16le').toString('utf16le');
