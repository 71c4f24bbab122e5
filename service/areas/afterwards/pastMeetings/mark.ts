import { escapeRegExp } from 'es-toolkit';

export interface Found {
  /** The text, with what was found between mark tags. */
  text: string;
  /** The words that stand in it. */
  words: ReadonlySet<string>;
}

/** Marks words in a text, in capitals or not. */
export function mark(text: string, wanted: readonly string[]): Found {
  const lower = text.toLowerCase();
  const words = new Set(
    wanted.map((word) => word.toLowerCase()).filter((word) => word && lower.includes(word)),
  );
  if (words.size === 0) return { text, words };
  // The longest first: "checkout" is not "check" and something.
  const pattern = [...words].sort((a, b) => b.length - a.length).map(escapeRegExp);
  return { text: text.replace(new RegExp(pattern.join('|'), 'gi'), '<mark>$&</mark>'), words };
}
