import type { JSONContent } from '@tiptap/react';

const lineOf = ({ type, content = [] }: JSONContent) =>
  type === 'paragraph' && content.every((part) => part.type === 'text' && !part.marks?.length)
    ? content.map(({ text }) => text).join('')
    : undefined;

/** The words of what the editor holds, a line for each paragraph; nothing where there is more than words. */
export function plainTextOf(document: JSONContent = {}): string | undefined {
  const lines = (document.content ?? []).map(lineOf);
  return lines.includes(undefined) ? undefined : lines.join('\n');
}

/** The same words for the editor. */
export const withParagraphs = (text: string): JSONContent => ({
  type: 'doc',
  content: text.split('\n').map((line) => ({
    type: 'paragraph',
    ...(line && { content: [{ type: 'text', text: line }] }),
  })),
});

/** Where a place in the text lies in the editor, which counts the end and the beginning of each paragraph. */
export const placeInParagraphs = (text: string, place: number): number =>
  place + text.slice(0, place).split('\n').length;

const ENTITIES: Readonly<Record<string, string>> = { '&': '&amp;', '<': '&lt;', '>': '&gt;' };

/** Markdown that means these very words, as the editor writes it. */
export const markdownOf = (text: string): string =>
  text
    .replace(/[&<>]/g, (sign) => ENTITIES[sign]!)
    .replace(/[\\`*_[\]~]/g, '\\$&')
    .replaceAll('\n', '\n\n');
