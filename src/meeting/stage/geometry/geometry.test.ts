import { expect, it } from 'vitest';
import { fillRows } from './fillRows';
import { getDockedTileCapacity, getTileStyle } from './tileStyle';

const box = (clientWidth: number, clientHeight: number) => ({ clientWidth, clientHeight });

it.each([
  [450, 900, 2, 12],
  [250, 600, 1, 4],
  [1100, 900, 5, 25],
  [120, 90, 1, 1],
])('finds room beside the stage: %i × %i', (width, height, maxColumns, total) =>
  expect(getDockedTileCapacity(box(width, height))).toEqual({ maxColumns, total }),
);

it.each([
  [4, box(1000, 500), 0, '50% 250px 437.5px'],
  [2, box(1000, 500), 0, '50% 357.1px 624.9px'],
  [5, box(1280, 720), 0, '33.3% 304.2px 532.3px'],
  [9, box(1280, 720), 0, '33.3% 240px 420px'],
  [6, box(222, 780), 1, '100% 130px 240.5px'],
  [0, box(1280, 720), 0, '0% 0px 0px'],
  [3, box(0, 720), 0, '0% 0px 0px'],
  [3, null, 0, '0% 0px 0px'],
])('gives %i tiles their size', (n, container, maxColumns, size) =>
  expect(Object.values(getTileStyle({ n, container, maxColumns })).join(' ')).toBe(size),
);

it.each([
  ['a wide window', 1440, 780, '1 2 3 2,2 3,2 3,3 4,3 4,4 3,3,3 4,3,3 5,5,5,5,5'],
  ['a phone', 390, 724, '1 1,1 1,1,1 2,2 2,2,1 2,2,2 3,2,2 3,3,2 3,3,3 3,3,2,2 5,5,5,5,5'],
  ['a wide strip', 1440, 200, '1 2 3 4 5 6 7 8 9 10 13,12'],
])('fills %s', (_, width, height, rows) =>
  expect([1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 25].map((n) => fillRows(n, width, height).join(',')).join(' ')).toBe(
    rows,
  ),
);

it('fills any room with tiles in which a face has place', () => {
  for (const [width, height] of [
    [390, 700],
    [768, 900],
    [1080, 780],
    [1440, 780],
    [1920, 960],
  ] as const)
    for (let n = 1; n <= 25; n++) {
      const rows = fillRows(n, width, height);
      expect(rows.reduce((sum, row) => sum + row)).toBe(n);
      if (n < 3) continue;
      for (const row of rows) {
        const shape = (width / row) * (rows.length / height);
        expect([width, height, n, shape > 0.45 && shape < 2.6]).toEqual([width, height, n, true]);
      }
    }
});
