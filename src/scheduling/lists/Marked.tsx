import { escapeRegExp } from 'es-toolkit';
import { extractMarkedTerms, stripMarkTags } from '../past/markTags';

/** A text in which the words that a search has found are marked, wherever they stand. */
export function Marked({ text }: { text: string }) {
  const words = [...new Set(extractMarkedTerms(text))].filter(Boolean);
  const plain = stripMarkTags(text);
  if (words.length === 0) return plain;
  const parts = plain.split(new RegExp(`(${words.map(escapeRegExp).join('|')})`, 'gi'));
  return parts.map((part, place) =>
    // Every other part is a word that was found.
    // biome-ignore lint/suspicious/noArrayIndexKey: the parts of one text don't move
    place % 2 ? <mark key={place}>{part}</mark> : part,
  );
}
