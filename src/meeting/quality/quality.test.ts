import { beforeEach, expect, test } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import type { Message } from '@/locales';
import type { VideoConnectionStats } from '@/media';
import { openMeeting, person, receive } from '@/meeting/state/testMeeting';
import { causeOf } from './causeOf';
import { pictureSize, videoFigures } from './figures';
import { MediaStatsStore } from './MediaStatsStore';

// The store is shared by all tests, so each starts with a new meeting in which persons 1 and 2 are
// present.
beforeEach(() => {
  openMeeting();
  receive(person(1), person(2));
});

const report = (stats: Record<string, VideoConnectionStats>, current = true) =>
  dispatch({ type: 'RECEIVE_VIDEO_CONNECTION_STATS', stats, current, active: true });
/**
 * Sends one report per value and returns the level after the last, so each case is a whole
 * history.
 */
const measure = (...qualities: number[]) => {
  for (const quality of qualities) report({ 1: { quality } });
  return MediaStatsStore.getLevel(1);
};
/**
 * Six samples are what the first level takes, so one block settles it and leaves no samples over.
 */
const block = (quality: number) => Array<number>(6).fill(quality);

// In "between two bands" the median is (5 + 60) / 2 = 32.5, which is "low". In "two blocks ago"
// the two 95s are dropped when their block of six is full, so the last 95 stands alone and three
// would be needed.
test.each([
  ['no level before six samples', [...block(95)].slice(1), undefined],
  ['the median of the first six', [50, 95, 95, 95, 95, 95], 'high'],
  ['between two bands', [5, 5, 5, 60, 60, 60], 'low'],
  ['down after three worse ones', [...block(95), 80, 95, 80, 95, 80], 'med'],
  ['one band at a time, however bad', [...block(95), 20, 20, 20], 'med'],
  ['still there after a mixed block', [...block(70), 95, 50, 95, 50, 70, 70], 'med'],
  ['not for what was two blocks ago', [...block(70), 95, 95, 70, 70, 70, 70, 95], 'med'],
  ['up again', [...block(5), 100, 100, 100], 'low'],
  ['never below the lowest', [...block(0), 0, 0, 0, 0], 'veryLow'],
])('the level: %s', (_, qualities, level) => {
  expect(measure(...qualities)).toBe(level);
});

test('keeps what a report leaves out, and begins each meeting anew', () => {
  measure(...block(95));
  report({ 1: { rtt: 40 }, 2: { resolution: { width: 640, height: 360 } } });
  expect(MediaStatsStore.get(1).videoStats).toEqual({ quality: 95, rtt: 40 });
  expect(MediaStatsStore.getLevel(1)).toBe('high');
  // how the others see a picture is not how it arrives here
  report({ 2: { quality: 30, rtt: 90, resolution: { width: 160, height: 90 } }, 1: { framerate: 3 } }, false);
  // The round trip of 90 is taken over, but the size of 160 x 90 is left out and the earlier one
  // stays.
  expect(MediaStatsStore.get(2).videoStats).toEqual({
    quality: 30,
    rtt: 90,
    resolution: { width: 640, height: 360 },
  });
  // A report from others without a quality is passed over as a whole.
  expect(MediaStatsStore.get(1).videoStats).not.toHaveProperty('framerate');
  openMeeting();
  expect(MediaStatsStore.get(1)).toEqual({});
});

test('names the worst cause, and none where all is well', () => {
  const cause = (stats: VideoConnectionStats, isCurrent = true) => {
    // A new meeting for each case, or the smoothed loss of the one before would seep into this
    // one.
    openMeeting();
    receive(person(1));
    // The quality has to be there, because loss is smoothed only in reports that carry one. Equal
    // reports leave it unchanged: 8 + 0.3 * (8 - 8) = 8.
    for (const _ of block(0)) report({ 1: { quality: 50, ...stats } });
    return causeOf(MediaStatsStore.get(1), { isCurrent, name: 'Ines' });
  };
  // Weights: 8 / 3 = 2.67 for loss sent, 4 / 3 = 1.33 for loss received, 420 / 400 = 1.05 for
  // delay. All pass 1, and the largest is named.
  expect(cause({ packetLoss: { upload: 8, download: 4 }, rtt: 420 })).toMatchObject({
    id: 'stats.cause.own.loses_sent',
    values: { loss: 8 },
  });
  // 1200 / 400 = 3 outweighs 1 / 3, and half the round trip is told: 0.6 seconds.
  expect(cause({ packetLoss: { upload: 0, download: 1 }, rtt: 1_200 }, false)).toMatchObject({
    id: 'stats.cause.other.late',
    values: { name: 'Ines', seconds: 0.6 },
  });
  // The largest weight is 1 / 3, and below 1 nothing is named.
  expect(cause({ packetLoss: { upload: 1, download: 0 }, rtt: 60 })).toBeUndefined();
});

test('a place that the tables do not know is said as the service names it', () => {
  // Gives back the fallback of a message where it has one, so the test sees what would be said for
  // an unknown key.
  const say = (message: Message) =>
    typeof message === 'object' && 'or' in message ? JSON.stringify(message.or) : 'word';
  const figures = videoFigures({ serverRegion: 'fr' }, say);
  expect(figures.find(({ title }) => title === 'stats.video.region')?.values).toEqual(['{"text":"fr"}']);
});

test('says the size of a picture that goes out or comes in', () => {
  const say = () => 'p';
  const size = { width: 640, height: 360 };
  expect(pictureSize({ sendingResolution: size }, say)).toBe('360p');
  expect(pictureSize({ resolution: size }, say)).toBe('640 x 360');
  expect(pictureSize({}, say)).toBeUndefined();
});
