/*
 * Drives PointerIdle through one long story on a fake clock, so each step starts from the
 * position, timer and locks that the earlier ones left.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { PointerIdle } from './PointerIdle';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

it('tells a hand on the mouse from a bump of the table, and a rest from a menu that is read', () => {
  let isInUse = false;
  const log: string[] = [];
  const idle = new PointerIdle(
    {
      onMove: () => log.push('move'),
      onIdle: () => log.push('idle'),
      isInUse: () => isInUse,
    },
    { timeout: 5_000, minMoveDistance: 20 },
  );
  const after = (ms: number, act?: () => void) => {
    vi.advanceTimersByTime(ms);
    act?.();
    // Empties the log, so each step sees just its own events.
    return log.splice(0);
  };
  const to = (x: number) => () => idle.move({ x, y: 0 });
  expect(after(20_000, to(0)), 'nothing goes before somebody moved').toEqual([]);
  // 15 pixels are too few, 25 more count, and the last move comes within the 200 ms throttle.
  expect([after(200, to(15)), after(200, to(40)), after(50, to(90))]).toEqual([[], ['move'], []]);
  expect([after(4_900), after(100)]).toEqual([[], ['idle']]);

  idle.hold();
  after(200, to(200));
  expect(after(20_000)).toEqual([]);
  idle.release();
  isInUse = true;
  expect(after(20_000)).toEqual([]);
  isInUse = false;
  // The end of use is noticed after 250 ms, and the full 5000 follow.
  expect([after(4_900), after(400)], 'whoever closes a menu gets the whole time').toEqual([[], ['idle']]);

  idle.touch(true);
  after(200, to(300));
  idle.touch(false);
  // Moves within 200 ms of a touch are ignored.
  expect([after(100, to(400)), after(200, to(500))]).toEqual([[], ['move']]);
  idle.end();
});
