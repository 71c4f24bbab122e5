/*
 * Checks how the number of tiles and a stage decide the size and frame rate asked for each video.
 */
import { expect, test } from 'vitest';
import { receiverConstraints } from './VideoSelection';

test.each([
  [2, [], { maxFrameRate: 30, maxHeight: 2160 }],
  [4, [], { maxFrameRate: 30, maxHeight: 360 }],
  [9, [], { maxFrameRate: 15, maxHeight: 180 }],
  [2, ['screen'], { maxFrameRate: 15, maxHeight: 180 }],
])('with %i tiles, and %o on the stage, each camera comes in as %o', (tiles, onStage, camera) => {
  const { defaultConstraints, constraints } = receiverConstraints(tiles, ['camera'], onStage);
  expect(defaultConstraints).toEqual({ maxHeight: 0 });
  expect(constraints).toEqual({ camera, ...(onStage.length > 0 && { screen: { maxHeight: 2160 } }) });
});

// "one" is both selected and on the stage. The stage entry is written later under the same key, so
// it replaces the small size and its frame rate limit.
test('who is on the stage is seen in full, and without tiles nothing comes in', () => {
  expect(receiverConstraints(2, ['one'], ['one']).constraints).toEqual({ one: { maxHeight: 2160 } });
  expect(receiverConstraints(0, ['one'], ['one'])).toEqual({ defaultConstraints: { maxHeight: 0 } });
});
