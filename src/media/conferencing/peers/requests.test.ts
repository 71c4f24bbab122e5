/*
 * Tables of cases for the two steps from wishes to a sent picture: requestsFor gives a source its
 * maxHeight, and encodingFor turns such a request into a scale, a frame rate and a bitrate. The
 * two are checked apart, without a connection.
 */
import { expect, test } from 'vitest';
import { encodingFor } from './encoding';
import { requestsFor } from './requests';

/**
 * A case overrides the defaults: no constraints, 180 high, no limit. Results are keyed by the
 * first letter of a source, so the names must differ in it.
 */
const heights = (wishes: Partial<Parameters<typeof requestsFor>[1]>) =>
  Object.fromEntries(
    [
      ...requestsFor(['a-v0', 'b-v0', 'c-v0'], {
        constraints: undefined,
        defaultHeight: 180,
        limit: -1,
        ...wishes,
      }),
    ].map(([source, { maxHeight }]) => [source[0], maxHeight]),
  );

// In the last case the order is c, b, a: c and b use up the limit of 2, and a falls to 0.
test.each([
  ['before anything was selected', {}, { a: 180, b: 180, c: 180 }],
  ['nothing', { constraints: { defaultConstraints: { maxHeight: 0 } } }, { a: 0, b: 0, c: 0 }],
  [
    'what is on screen',
    { constraints: { defaultConstraints: { maxHeight: 0 }, constraints: { 'b-v0': { maxHeight: 360 } } } },
    { a: 0, b: 360, c: 0 },
  ],
  ['a screen, which receives nothing', { limit: 0 }, { a: 0, b: 0, c: 0 }],
  [
    'a limit: the stage first, then what is selected',
    {
      limit: 2,
      constraints: {
        defaultConstraints: { maxHeight: 180 },
        selectedSources: ['b-v0'],
        onStageSources: ['c-v0'],
      },
    },
    { a: 0, b: 180, c: 180 },
  ],
])('asks for %s', (_, wishes, expected) => expect(heights(wishes)).toEqual(expected));

// The shorter side counts: 720 / 180 is 4, and upright 720 / 360 is 2, not 1280 / 360.
test.each([
  ['a tile', { maxHeight: 180, maxFrameRate: 15 }, { width: 1280, height: 720 }, [true, 4, 15]],
  ['more than there is', { maxHeight: 2160 }, { width: 1280, height: 720 }, [true, 1, 30]],
  ['a phone held upright', { maxHeight: 360 }, { width: 720, height: 1280 }, [true, 2, 30]],
  ['nothing', { maxHeight: 0 }, { width: 1280, height: 720 }, [false, 720, 30]],
])('sends %s', (_, request, size, expected) => {
  const { active, scaleResolutionDownBy, maxFramerate } = encodingFor(request, {
    ...size,
    videoType: 'camera',
    receivers: 1,
  });
  expect([active, scaleResolutionDownBy, maxFramerate]).toEqual(expected);
});

test.each<['camera' | 'desktop', number, number, number]>([
  ['camera', 1, 1080, 3_500],
  ['camera', 4, 720, 2_000],
  ['camera', 11, 360, 600],
  ['camera', 99, 180, 121],
  ['desktop', 2, 1080, 4_000],
  ['desktop', 24, 1080, 500],
])('a %s for %i is sent %i high at most, with %i kbps for each', (videoType, receivers, height, rate) => {
  const picture = { width: 1920, height: 1080, videoType, receivers };
  const { scaleResolutionDownBy, maxBitrate } = encodingFor({ maxHeight: 2160 }, picture);
  // The scale is turned back into a height: 1.5 means 1080 / 1.5 = 720.
  expect([1080 / scaleResolutionDownBy, Math.round(maxBitrate / 1_000)]).toEqual([height, rate]);
});
