/*
 * Builds a fragment by hand to check the times that `spans` reads.
 */
import { expect, it } from 'vitest';
import { box, u32 } from '../../../../testing/film';
import { spans } from './mp4';

const track = (id: number, start: number, ...lengths: number[]) =>
  box(
    'traf',
    box('tfhd', u32(0, id)),
    box('tfdt', u32(0, start)),
    box('trun', u32(0x100, lengths.length, ...lengths)),
  );

it('gives a track no time in a fragment that has nothing of it, as when the sound ends before the picture', () => {
  const scales = new Map([
    [1, 48_000],
    [2, 1_000],
  ]);
  // Track 2 begins at 9000 / 1000 = 9 s and lasts (400 + 100) / 1000 = 0.5 s; track 1's run counts
  // 0 samples.
  const last = box('moof', track(1, 0), track(2, 9_000, 400, 100));
  expect(spans(last, scales)).toEqual([{ track: 2, start: 9, end: 9.5 }]);
});
