/*
 * Runs `fitToText` on a plain object that works out its scroll sizes from its current style, so
 * the order in which styles are set counts without a browser's layout.
 */
import { expect, test } from 'vitest';
import { fitToText } from './fitToText';

/** Breaks its lines as a field does: each letter is 10 wide, each line 20 high. */
function fieldWith(text: string, known: object) {
  const style = { width: '50px', height: '20px', whiteSpace: '', ...known };
  const lines = text.split('\n').map(({ length }) => length * 10);
  return {
    style,
    get scrollWidth() {
      return style.whiteSpace === 'pre' ? Math.max(...lines) : Number.parseFloat(style.width);
    },
    get scrollHeight() {
      const width = Number.parseFloat(style.width);
      // An empty line still takes one row. At 50px, the 80 wide line breaks into two and the 30
      // wide one stays whole: 3 rows, 60px. At 81px neither breaks: 40px.
      return 20 * lines.reduce((sum, line) => sum + Math.max(1, Math.ceil(line / width)), 0);
    },
  };
}

test.each([
  ['as high as its lines', {}, {}, { width: '50px', height: '60px' }],
  ['as wide as the longest, too', {}, { wide: true }, { width: '81px', height: '40px' }],
  [
    'as it is where the browser does it',
    { fieldSizing: 'content' },
    { wide: true },
    { width: '50px', height: '20px' },
  ],
])('makes a field %s', (_, known, options, size) => {
  const field = fieldWith('12345678\n123', known);
  fitToText(field as unknown as HTMLTextAreaElement, options);
  expect(field.style).toMatchObject({ whiteSpace: '', ...size });
});
