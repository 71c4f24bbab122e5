/** Nothing of ours comes near. */
const DEEPEST = 100;

/**
 * Reads what a client sent. Lists in lists by the thousand can be read, and never written down again: one guest's would
 * keep a whole meeting from being told anything. They are no JSON here.
 */
export function readJson(text: string): unknown {
  let depth = 0;
  for (let place = 0; place < text.length; place++) {
    const sign = text[place];
    if (sign === '"') {
      // to the end of this text
      do place = text.indexOf('"', place + 1);
      while (place > 0 && isEscaped(text, place));
      if (place < 0) break;
    } else if (sign === '[' || sign === '{') {
      depth += 1;
      if (depth > DEEPEST) throw new SyntaxError('Too many lists in each other.');
    } else if (sign === ']' || sign === '}') depth -= 1;
  }
  return JSON.parse(text);
}

function isEscaped(text: string, place: number): boolean {
  let before = place;
  while (text[before - 1] === '\\') before -= 1;
  return (place - before) % 2 === 1;
}
