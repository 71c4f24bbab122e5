const FENCE = /^\s*(```|~~~)/;
const ITEM = /^\s*([-*+]|\d+[.)])\s/;
/** Keeps a blank line from ending the paragraph, so that it is seen. */
const BLANK = '\u00a0';

/**
 * Messages have a line break where people have made one. Markdown needs a word of help: blank lines would end a
 * paragraph and be lost, and what follows a list would become part of its last item. Code stays as it is.
 */
export function messageMarkdown(text: string): string {
  let isCode = false;
  let isList = false;
  const lines: string[] = [];
  for (const line of text.split('\n')) {
    if (FENCE.test(line)) isCode = !isCode;
    const isItem = !isCode && ITEM.test(line);
    const endsList: boolean = isList && !isItem && !/^\s/.test(line);
    if (endsList && line !== '') lines.push('');
    isList = isItem || (isList && !endsList);
    lines.push(isCode || line.trim() !== '' || endsList ? line : BLANK);
  }
  return lines.join('\n');
}
