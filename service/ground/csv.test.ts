/*
 * Writes rows with `csvLines` and reads them back as a spreadsheet would, through `cellsOf`. One
 * test makes random rows of risky signs and splits the result at four different separators, while
 * the other checks that ordinary numbers and sentences come back unchanged.
 */
import { expect, test } from 'vitest';
import { csvLines } from './csv';

/** Reads as spreadsheets do: a quote opens a cell only at its beginning, and what follows the closing one is text. */
function cellsOf(file: string, separator: string): string[] {
  const cells = [''];
  let isQuoted = false;
  for (let place = 0, isFirst = true; place < file.length; place++) {
    const sign = file[place]!;
    if (isQuoted && sign === '"' && file[place + 1] === '"') {
      cells[cells.length - 1] += '"';
      place += 1;
    } else if (sign === '"' && (isQuoted || isFirst)) isQuoted = !isQuoted;
    else if (!isQuoted && (sign === separator || /[\r\n]/.test(sign))) {
      cells.push('');
      isFirst = true;
      continue;
    } else cells[cells.length - 1] += sign;
    isFirst = false;
  }
  return cells;
}

const SEPARATORS = [',', ';', '\t', '|'];

test('no cell is computed, whichever sign separates the cells where the file is opened', () => {
  const signs = ['=', '@', '+', '-', '1', 'a', '"', "'", ' ', ...SEPARATORS, '\n', '\r'];
  // A fixed start gives the same rows in each run, so a failure can be repeated.
  let state = 7;
  const text = () =>
    Array.from({ length: 6 }, () => {
      state = (Math.imul(state, 1_103_515_245) + 12_345) >>> 0;
      return signs[Math.floor((state / 2 ** 32) * signs.length)];
    }).join('');
  const computed: unknown[] = [];
  for (let turn = 0; turn < 20_000; turn++) {
    const row = [text(), text(), text()];
    const line = csvLines([row]);
    // Opened with `;`, the cells x and a;=1 are read from `"x","a;'=1"`: the quote after the comma
    // opens nothing, so the text is cut and a cell begins with `'=1`.
    for (const separator of SEPARATORS)
      for (const cell of cellsOf(line, separator))
        if (/^\s*[=@+-]/.test(cell) && !/^[+-][\d ]+$/.test(cell)) computed.push([row, separator, cell]);
  }
  expect(computed.slice(0, 3)).toEqual([]);
});

test('numbers and what people write stand as they are', () => {
  const row = [
    '+14155550177',
    '+49 30 23125 142',
    '-12.50',
    "'Ines' (604) 555-0121",
    'A - B; fine',
    '2027-01-01T00:00:00+11:00',
  ];
  // Without `trim`, the line end would add two empty cells, one for each of its signs.
  expect(cellsOf(csvLines([row]).trim(), ',')).toEqual(row);
});
