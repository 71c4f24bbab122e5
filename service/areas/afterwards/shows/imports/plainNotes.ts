import { Parser } from 'htmlparser2';

/** What stands on a line of its own, and what has a blank line around it besides. */
const LINES = new Set(['div', 'li', 'tr', 'dt', 'dd', 'hr']);
const PARAGRAPHS = new Set([
  'p',
  'ul',
  'ol',
  'table',
  'blockquote',
  'pre',
  'h1',
  'h2',
  'h3',
  'h4',
  'h5',
  'h6',
]);
const UNSEEN = new Set(['script', 'style', 'title']);
const HAS_MARKUP = /<\/?[a-z][^<>]*>/i;

/** The text of show notes: feeds have them as HTML, or as lines. Where a link leads stands behind its words. */
export function plainNotes(notes: string): string {
  const isMarkup = HAS_MARKUP.test(notes);
  let text = '';
  /** How many lines the next words lie below these. */
  let gap = 0;
  let unseen = 0;
  let link: { href: string; from: number } | undefined;
  const write = (words: string) => {
    text += text ? '\n'.repeat(Math.min(gap, 2)) : '';
    text += words;
    gap = 0;
  };
  const part = (name: string) => {
    if (LINES.has(name)) gap = Math.max(gap, 1);
    if (PARAGRAPHS.has(name)) gap = 2;
  };
  const parser = new Parser({
    onopentag(name, { href }) {
      part(name);
      if (UNSEEN.has(name)) unseen += 1;
      if (name === 'br') gap += 1;
      if (name === 'li') write('- ');
      if (name === 'a') link = href && /^https?:/i.test(href) ? { href, from: text.length } : undefined;
    },
    ontext(data) {
      const words = isMarkup ? data.replace(/\s+/g, ' ') : data;
      if (unseen === 0 && (gap === 0 || words.trim())) write(words);
    },
    onclosetag(name) {
      part(name);
      if (UNSEEN.has(name)) unseen -= 1;
      if (name !== 'a' || !link) return;
      if (!text.slice(link.from).includes(link.href)) text += ` (${link.href})`;
      link = undefined;
    },
  });
  parser.end(notes);
  return text
    .replace(/[^\S\n]+/g, ' ')
    .replace(/ ?\n ?/g, '\n')
    .replace(/\n{3,}/g, '\n\n')
    .trim();
}
