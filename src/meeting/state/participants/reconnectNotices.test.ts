/*
 * Plays connection losses and returns on fake timers and compares the dispatched actions with
 * lines such as "5 RECONNECTING", where the number is the seconds since the start.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Dispatcher } from '@/core/dispatcher';
import { ReconnectNotices } from './ReconnectNotices';

const said: string[] = [];
let token: string;
beforeEach(() => {
  vi.useFakeTimers();
  said.length = 0;
  // Read after `useFakeTimers`, which replaces `Date` too; the real clock wouldn't move with the
  // steps.
  const start = Date.now();
  token = Dispatcher.register(({ type }) =>
    said.push(`${(Date.now() - start) / 1000} ${type.replace('WEBRTC_TRANSIENT_', '')}`),
  );
});
afterEach(() => {
  Dispatcher.unregister(token);
  vi.useRealTimers();
});

type Step = readonly [
  second: number,
  what: 'audioDisconnected' | 'audioConnected' | 'videoDisconnected' | 'videoConnected',
];

// A return within 5 seconds brings only the dismissal. With both media lost, "RECONNECTED" waits
// for the second to return, at 9. A repeated loss at 1 doesn't restart the count: the notices
// still come at 5 and 15.
it.each<[Step[], string[]]>([
  [[[1, 'audioConnected']], []],
  [
    [
      [0, 'audioDisconnected'],
      [0, 'videoDisconnected'],
      [3, 'audioConnected'],
      [3, 'videoConnected'],
    ],
    ['3 RECONNECTION_DISMISS'],
  ],
  [
    [
      [0, 'videoDisconnected'],
      [2, 'audioDisconnected'],
      [8, 'videoConnected'],
      [9, 'audioConnected'],
    ],
    ['5 RECONNECTING', '9 RECONNECTED', '14 RECONNECTION_DISMISS'],
  ],
  [
    [
      [0, 'videoDisconnected'],
      [1, 'videoDisconnected'],
      [20, 'videoConnected'],
    ],
    ['5 RECONNECTING', '15 UNRECONNECTABLE', '20 RECONNECTED', '25 RECONNECTION_DISMISS'],
  ],
])('tells of an outage when it lasts: %j', (steps, expected) => {
  const notices = new ReconnectNotices();
  let now = 0;
  for (const [second, what] of steps) {
    vi.advanceTimersByTime((second - now) * 1000);
    now = second;
    notices[what]();
  }
  // Lets timers that are still pending run out, so a surplus notice would show.
  vi.advanceTimersByTime(60_000);
  expect(said).toEqual(expected);
});
