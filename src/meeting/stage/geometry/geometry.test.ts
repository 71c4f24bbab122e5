/*
 * Checks the geometry of tiles against worked numbers, from the room beside the stage to the
 * columns and rows of the gallery, and then sweeps many sizes for two rules: stay inside, lose
 * little.
 */
import { expect, it } from 'vitest';
import { fitGallery, judgeGallery, TILE_GAP } from './fitGallery';
import { getDockedTileCapacity, getTileStyle } from './tileStyle';

const box = (clientWidth: number, clientHeight: number) => ({ clientWidth, clientHeight });

// At 1100 × 900, five columns and six rows would make 30, which is capped at 25. At 120 × 90 both
// results are raised from 0 to 1.
it.each([
  [450, 900, 2, 12],
  [250, 600, 1, 4],
  [1100, 900, 5, 25],
  [120, 90, 1, 1],
])('finds room beside the stage: %i × %i', (width, height, maxColumns, total) =>
  expect(getDockedTileCapacity(box(width, height))).toEqual({ maxColumns, total }),
);

// The values are joined in the order of the object's keys: width, height, maxWidth. Six tiles in
// one column of 780 get 780 / 6 = 130, and are at most 130 × 1.85 = 240.5 wide.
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

/** What is left for pictures of the windows that people have, between the two lines of the room. */
const ROOMS = [
  [1432, 780],
  [1912, 960],
  [1016, 648],
  [760, 904],
  [382, 724],
  [836, 306],
] as const;

it.each([
  [1432, 780, '1×1 2×1 2×2 2×2 3×2 3×2 4×2 4×2 3×3 4×4'],
  [382, 724, '1×1 1×2 1×3 1×4 1×5 2×3 2×4 2×4 2×5 3×6'],
  [836, 306, '1×1 2×1 3×1 4×1 3×2 3×2 4×2 4×2 5×2 6×3'],
])('arranges people in %i × %i', (width, height, expected) => {
  const shapes = [1, 2, 3, 4, 5, 6, 7, 8, 9, 16].map((n) => fitGallery(n, width, height)!);
  expect(shapes.map(({ columns, rows }) => `${columns}×${rows}`).join(' ')).toBe(expected);
});

it('cuts nobody, whatever the window, and never grows out of it', () => {
  for (const [width, height] of ROOMS)
    for (let n = 1; n <= 25; n++) {
      const tile = fitGallery(n, width, height)!;
      // One gap too many is counted and taken off again: three columns need three widths and two
      // gaps.
      const isInside =
        tile.columns * (tile.width + TILE_GAP) - TILE_GAP <= width &&
        tile.rows * (tile.height + TILE_GAP) - TILE_GAP <= height;
      const { lost } = judgeGallery(n, width, height);
      // Width, height and number stand in both arrays so that a failure names its case.
      expect([width, height, n, isInside, lost <= 0.32]).toEqual([width, height, n, true, true]);
    }
});
