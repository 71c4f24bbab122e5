import { copyOf } from './beginningOf';

/** Nothing of ours comes near. */
const DEEPEST = 100;
/** Texts longer than this are looked at for blanks. */
const LONG = 10_000;

/**
 * Reads what a client sent. Lists in lists by the thousand can be read, and never written down again: one guest's would
 * keep a whole meeting from being told anything. They are no JSON here. Nor does anybody write blanks by the thousand
 * around a text: what is trimmed and kept would hold on to all of them.
 */
export function readJson(text: string): unknown {
  let depth = 0;
  let longest = 0;
  for (let place = 0; place < text.length; place++) {
    const sign = text[place];
    if (sign === '"') {
      // to the end of this text
      const start = place;
      do place = text.indexOf('"', place + 1);
      while (place > 0 && isEscaped(text, place));
      if (place < 0) break;
      longest = Math.max(longest, place - start);
    } else if (sign === '[' || sign === '{') {
      depth += 1;
      if (depth > DEEPEST) throw new SyntaxError('Too many lists in each other.');
    } else if (sign === ']' || sign === '}') depth -= 1;
  }
  const read: unknown = JSON.parse(text);
  if (longest > LONG) cutMargins(read);
  return read;
}

/** Changes what was read in its place: to have it built anew stops everybody else for a second. */
function cutMargins(read: unknown): void {
  if (typeof read !== 'object' || read === null) return;
  const held = read as Record<string | number, unknown>;
  for (const key of Array.isArray(read) ? read.keys() : Object.keys(read)) {
    const value = held[key];
    if (typeof value !== 'string') cutMargins(value);
    else if (value.length > LONG) {
      const trimmed = value.trim();
      if (value.length - trimmed.length > LONG / 10) held[key] = copyOf(trimmed);
    }
  }
}

function isEscaped(text: string, place: number): boolean {
  let before = place;
  while (text[before - 1] === '\\') before -= 1;
  return (place - before) % 2 === 1;
}
