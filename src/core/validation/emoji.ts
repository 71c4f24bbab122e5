// No text may fit in two ways: a long row of emojis would be tried in all of them.
const UNIT =
  '(?:\\p{Extended_Pictographic}\\p{Emoji_Modifier}*[\\uFE0E\\uFE0F]?\\u200D?\\s*|(?![\\p{Extended_Pictographic}\\p{Emoji_Modifier}])\\p{Emoji}[\\uFE0E\\uFE0F]\\s*)';
const ONE = new RegExp(UNIT, 'u');
const RUNS = new RegExp(`${UNIT}+`, 'gu');
const ONLY = new RegExp(`^${UNIT}+$`, 'u');

export const hasEmoji = (text: string): boolean => ONE.test(text);

export const replaceEmoji = (text: string, replacement: string): string =>
  text.replace(RUNS, () => replacement);

export const hasOnlyEmojis = (text: string): boolean => ONLY.test(text);

/** The emoji of a chat reaction, which is written as "+" and the emoji alone. A flag consists of two. */
export function getReactionEmoji(text: string): string | undefined {
  if (!text.startsWith('+')) return undefined;
  const rest = text.slice(1);
  return /^(?:\p{Emoji_Presentation}{1,2}|\p{Emoji}\uFE0F)$/u.test(rest) ? rest : undefined;
}
