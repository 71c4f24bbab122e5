import type { ReactNode } from 'react';
import './text.css';

/** What fills a text: a value or an element for a placeholder, a renderer for a tag around words. */
export type TextValue = ReactNode | Date | ((words: ReactNode[]) => ReactNode);
export type TextValues = Readonly<Record<string, TextValue>>;

/** The marks that mean the same on every screen. A link's `a` is the screen's own. */
export const plainTags: TextValues = {
  br: <br />,
  b: (words) => <b>{words}</b>,
  i: (words) => <i>{words}</i>,
  u: (words) => <u>{words}</u>,
  em: (words) => <em>{words}</em>,
  strong: (words) => <strong>{words}</strong>,
  sup: (words) => <sup>{words}</sup>,
  code: (words) => <code>{words}</code>,
  p: (words) => <p>{words}</p>,
  ul: (words) => <ul>{words}</ul>,
  li: (words) => <li>{words}</li>,
  nowrap: (words) => <span className="nowrap">{words}</span>,
};

const words = (parts: ReactNode[]) => parts.join('');

/** The same marks where only characters can stand: a label, a title, the clipboard. */
export const plainWords: Readonly<Record<string, string | typeof words>> = {
  ...Object.fromEntries(Object.keys(plainTags).map((tag) => [tag, words])),
  a: words,
  br: '\n',
};
