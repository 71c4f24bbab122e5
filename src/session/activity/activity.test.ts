// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { StorageArea } from '@/core/platform/StorageArea';
import { ActivityRecord, GRACE_MS, IDLE_MS } from './SharedActivity';

/**
 * Idle limits in these tests are 25 minutes until the warning and 28 until the sign-out.
 */
const MINUTE = 60_000;
beforeEach(() => {
  localStorage.clear();
  vi.useFakeTimers({ now: 1_000_000_000 });
});
afterEach(() => void vi.useRealTimers());
/**
 * Each call stands for one tab: its own time in memory, but the same localStorage beneath.
 */
const tab = () => new ActivityRecord(new StorageArea(() => localStorage));

it('counts what is done in any tab', () => {
  const [dashboard, other] = [tab(), tab()];
  dashboard.begin();
  vi.advanceTimersByTime(20 * MINUTE);
  other.note();
  vi.advanceTimersByTime(10 * MINUTE);
  // The other tab's note at minute 20 was stored, and the later of own and stored time counts: 30
  // - 20 = 10.
  expect(dashboard.idleFor()).toBe(10 * MINUTE);
});

it('keeps whoever is in a meeting, until they leave it', () => {
  const [dashboard, call] = [tab(), tab()];
  dashboard.begin();
  call.beginCall();
  // The call notes itself every 30 seconds, so three hours never add up to a pause.
  vi.advanceTimersByTime(3 * 60 * MINUTE);
  expect(dashboard.idleFor()).toBeLessThan(MINUTE);
  call.endCall();
  vi.advanceTimersByTime(IDLE_MS);
  expect(dashboard.idleFor()).toBeGreaterThanOrEqual(IDLE_MS);
});

it('is not revived by the first move after a long sleep', () => {
  const record = tab();
  const stop = record.watch();
  record.begin();
  // The machine slept: the clock went on, the timers didn't.
  vi.setSystemTime(Date.now() + IDLE_MS + GRACE_MS + 1);
  // The pause is 1 ms over 28 minutes, so this move is ignored.
  window.dispatchEvent(new Event('mousemove'));
  expect(record.idleFor()).toBeGreaterThan(IDLE_MS + GRACE_MS);
  record.begin();
  // Past the warning but short of 28 minutes, a move still counts and sets the idle time back to
  // 0.
  vi.setSystemTime(Date.now() + IDLE_MS + 1);
  window.dispatchEvent(new Event('mousemove'));
  expect(record.idleFor()).toBe(0);
  stop();
});

it('begins with the page, however long ago somebody was here, but not where a sign-out is still owed', () => {
  vi.setSystemTime(Date.now() + 2 * IDLE_MS);
  const page = tab();
  page.open();
  expect(page.idleFor()).toBe(0);
  vi.setSystemTime(Date.now() + 2 * IDLE_MS);
  page.oweSignOut();
  // A new record has no time of its own, so only the owed sign-out keeps open() from beginning
  // afresh.
  const next = tab();
  next.open();
  expect(next.idleFor()).toBe(2 * IDLE_MS);
});
