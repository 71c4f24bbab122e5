import { escapeRegExp } from 'es-toolkit';

type Props = { text: string; found?: string | readonly string[] | undefined };

/** A text in which the words that somebody searched for are marked, in capitals or not. */
export function Marked({ text, found = '' }: Props) {
  const words = [found].flat().filter((word) => word.trim());
  if (!words.length) return text;
  const parts = text.split(new RegExp(`(${words.map(escapeRegExp).join('|')})`, 'gi'));
  // Between two parts of the rest stands one that was found.
  // biome-ignore lint/suspicious/noArrayIndexKey: the parts of one text
  return parts.map((part, index) => (index % 2 ? <mark key={index}>{part}</mark> : part));
}
