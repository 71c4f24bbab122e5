/** Signs that turn the order of others around ("photo.exe" can read like a picture), end lines, or show nothing. */
const HIDDEN = /(?![\u200c-\u200f])(?:[\p{Cc}\p{Cf}\p{Zl}\p{Zp}\u115f\u1160\u2800\u3164\uffa0]|\u034f)/gu;
/** No script needs more signs above and below one letter; with a hundred they cover what stands around. */
const HEAPED = /(\p{M}{4})\p{M}+/gu;
const VISIBLE = /[\p{L}\p{N}\p{P}\p{S}]/u;

/**
 * What somebody calls themselves, or a thing that others see: one line that shows what it says. Empty when there is
 * nothing to read in it.
 */
export function plainLine(text: string): string {
  const line = text
    .replace(/\p{Cs}/gu, '')
    .replace(/[\t\n\r]+/g, ' ')
    .replace(HIDDEN, '')
    .replace(HEAPED, '$1')
    .trim();
  return VISIBLE.test(line) ? line : '';
}
