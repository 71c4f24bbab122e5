import { expect, test } from 'vitest';
import type { Layer } from '../signalling/protocol';
import { encodingsFor, layerFor } from './layers';
import { Thrift } from './Thrift';

test('each size that somebody wants is encoded once, and none that is as large as a smaller one', () => {
  expect([0, 180, 360, 720, 2160].map((maxHeight) => layerFor({ maxHeight }))).toEqual([0, 1, 2, 3, 3]);
  const sent = (wanted: Layer[], height: number, videoType?: 'desktop') =>
    encodingsFor(wanted, { width: (height * 16) / 9, height, videoType })
      .filter(({ active }) => active)
      .map(
        ({ scaleResolutionDownBy, maxFramerate }) =>
          `${Math.round(height / scaleResolutionDownBy)} at ${maxFramerate}`,
      );
  expect(sent([], 720)).toEqual([]);
  expect(sent([1, 3], 720)).toEqual(['720 at 30', '180 at 15']);
  expect(sent([1, 2, 3], 360)).toEqual(['360 at 30', '180 at 15']);
  expect(sent([3], 180)).toEqual(['180 at 30']);
  expect(sent([1, 3], 1080, 'desktop')).toEqual(['1080 at 30', '270 at 5']);
  expect(sent([3], 720, 'desktop')).toEqual(['720 at 30']);
});

test('on a poor line pictures shrink, then go, and come back slowly', () => {
  const thrift = new Thrift();
  const wishes = { stage: 3, tile: 1, other: 1 } as const;
  const look = (times: number, loss: number, rtt = 50) => {
    for (let time = 0; time < times; time += 1) thrift.follow({ loss, rtt });
    return thrift.limit(wishes);
  };
  expect(look(1, 30)).toEqual(wishes);
  expect(look(1, 30)).toEqual({ stage: 2, tile: 1, other: 1 });
  expect(look(2, 0, 900)).toEqual({ stage: 1, tile: 1, other: 1 });
  expect(look(2, 30)).toEqual({ stage: 1 });
  expect(look(20, 30)).toEqual({});
  expect(look(39, 0)).toEqual({});
  expect(look(1, 0)).toEqual({ stage: 1 });
  expect(look(120, 0)).toEqual(wishes);
});
