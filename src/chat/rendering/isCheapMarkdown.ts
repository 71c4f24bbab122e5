/** Characters that may mean something in Markdown; a row of the same is one line or one mark. */
const SIGNS = /([-=.!?])\1*|[\n\t!-+/:-@[-`{-~]/g;
const MOST_SIGNS = 250;
const MOST_CHARACTERS = 5_000;

/** What stands before the first word of a line: quotes, points of lists, and how far they are moved in. */
const MARKS = /^[\t ]*(?:(?:>|(?:[*+-]|\d{1,9}[.)])(?=[\t ]))[\t ]*)+/;
const LEVEL = />|[*+-]|\d+[.)]|\t| {2}/g;
const MOST_LEVELS = 20;
const levels = (line: string) => MARKS.exec(line)?.[0].match(LEVEL)?.length ?? 0;

/**
 * Whether a text is parsed in a few milliseconds. The parser's time grows with the square of the signs, and far quicker
 * with lists and quotes within each other: one message could stop the page of everybody in a meeting.
 */
export const isCheapMarkdown = (text: string): boolean =>
  text.length <= MOST_CHARACTERS &&
  (text.match(SIGNS)?.length ?? 0) <= MOST_SIGNS &&
  text.split('\n').every((line) => levels(line) <= MOST_LEVELS);
