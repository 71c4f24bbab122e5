/*
 * Runs the reachability watch on fake timers, so its 15-second wait passes at once and the reports
 * can be compared in order.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Reachability } from './Reachability';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('tells of those with whom no connection comes about, once, and when it does or they go', () => {
  const told: [string, boolean][] = [];
  let hasSignalling = true;
  const reachability = new Reachability({
    hasSignalling: () => hasSignalling,
    onChange: (...change) => void told.push(change),
  });
  reachability.follow('quick', false);
  for (const endpoint of ['lost', 'slow', 'gone']) reachability.follow(endpoint, false);
  vi.advanceTimersByTime(10_000);
  reachability.follow('quick', true);
  // Ten seconds in, this must not restart the wait: `lost` would then be told after `slow` had
  // already connected.
  reachability.follow('lost', false);
  reachability.forget('gone');
  vi.advanceTimersByTime(10_000);
  reachability.follow('lost', false);
  reachability.follow('slow', true);
  vi.advanceTimersByTime(60_000);
  reachability.forget('lost');
  expect(told).toEqual([
    ['lost', false],
    ['slow', false],
    ['slow', true],
    ['lost', true],
  ]);

  // while the service is away, nobody can find anybody
  told.length = 0;
  hasSignalling = false;
  reachability.follow('lost', false);
  // The wait starts anew at 15, 30, 45 and 60 seconds, so the next judgement falls exactly 15
  // seconds later.
  vi.advanceTimersByTime(60_000);
  expect(told).toEqual([]);
  hasSignalling = true;
  vi.advanceTimersByTime(15_000);
  expect(told).toEqual([['lost', false]]);
});
