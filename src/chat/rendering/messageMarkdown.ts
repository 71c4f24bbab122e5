const FENCE = /^\s*(```|~~~)/;
/** Code that begins at the margin. What is said behind the first marks is its language. */
const MARGIN_FENCE = /^(`{3,}|~{3,})[^`]*$/;
const ITEM = /^\s*([-*+]|\d+[.)])\s/;
/** Keeps a blank line from ending the paragraph, so that it is seen. */
const BLANK = '\u00a0';

export interface MessagePart {
  readonly isCode: boolean;
  readonly text: string;
}

/** Takes the blocks of code out of a message: they are shown as they are, and cost no parsing however long they are. */
export function messageParts(text: string): readonly MessagePart[] {
  const parts: { isCode: boolean; lines: string[] }[] = [{ isCode: false, lines: [] }];
  let fence: string | undefined;
  for (const line of text.split('\n')) {
    const mark = MARGIN_FENCE.exec(line)?.[1];
    const ends = fence !== undefined && mark?.startsWith(fence) && line.trim() === mark;
    if (fence === undefined ? mark : ends) {
      fence = ends ? undefined : mark;
      parts.push({ isCode: !ends, lines: [] });
    } else parts.at(-1)!.lines.push(line);
  }
  return parts.flatMap(({ isCode, lines }) =>
    isCode || lines.length > 0 ? { isCode, text: lines.join('\n') } : [],
  );
}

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
