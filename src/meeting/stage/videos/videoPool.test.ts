// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { VideoPool } from './VideoPool';

/**
 * The pool only compares streams by identity, so an empty object is enough.
 */
const stream = {} as MediaStream;
const video = { participantId: 2, track: { stream }, isSelf: false, isMirrored: false };

it('hands one element on from place to place, and lets it go a while after nobody shows it', () => {
  vi.useFakeTimers();
  const pool = new VideoPool();
  const [tile, stage] = [document.createElement('div'), document.createElement('div')];
  const leaveTile = pool.show(tile, video);
  const [pooled] = pool.getAll();
  // Stands in for the first picture, which PooledPicture would report.
  pooled!.isPlaying = true;

  leaveTile();
  const onPlay = vi.fn();
  // A new track object with the same stream keeps isPlaying, so onPlay is called at once.
  const leaveStage = pool.show(stage, { ...video, track: { stream } }, onPlay);
  expect([pool.getAll(), stage.firstChild, tile.childNodes.length, onPlay.mock.calls.length]).toEqual([
    [pooled],
    pooled!.node,
    0,
    1,
  ]);

  const leaveSecond = pool.show(tile, video);
  expect(tile.firstChild, 'seen twice it needs a second one').not.toBe(pooled!.node);
  leaveSecond();
  vi.advanceTimersByTime(20_000);
  leaveStage();
  vi.advanceTimersByTime(20_000);
  // The sweep at 30 seconds removes the second element, at rest since 0, but keeps the first, at
  // rest only since 20. The next sweep, at 60, takes that one too.
  expect(pool.getAll()).toEqual([pooled]);
  vi.runAllTimers();
  expect(pool.getAll()).toEqual([]);
  vi.useRealTimers();
});
