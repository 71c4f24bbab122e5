/*
 * Counts calls of a session's ended callback under a fake clock, to check that it ends after a
 * lost socket's grace period or when a long queue stays unconfirmed.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { WebSocket } from 'ws';
import { GRACE_MS, Session } from './Session';

// Date.now() is faked along with setTimeout, so advancing the clock also ages confirmedAt.
beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

const socket = () => ({ readyState: 1, send() {}, close() {}, terminate() {} }) as unknown as WebSocket;

test('whoever vanishes is gone after a while, and whoever comes back in time is not', () => {
  let ended = 0;
  const identity = { room: 'r', participantId: 1, name: '', role: 'participant', gateway: false } as const;
  const session = new Session(
    identity,
    () => {},
    () => {
      ended += 1;
    },
  );
  const [first, second] = [socket(), socket()];
  session.attach(first, 0);
  // 1006 isn't a deliberate close, so the grace timer starts instead of the session ending at
  // once.
  session.detach(first, 1006);
  vi.advanceTimersByTime(GRACE_MS - 1);
  session.attach(second, 0);
  // the old socket's end comes late, and counts for nothing
  session.detach(first, 1001);
  vi.advanceTimersByTime(10 * GRACE_MS);
  expect(ended).toBe(0);
  session.detach(second, 1006);
  vi.advanceTimersByTime(GRACE_MS);
  expect(ended).toBe(1);
});

test('much at once puts out nobody but those who take nothing in for long', () => {
  let ended = 0;
  const identity = { room: 'r', participantId: 1, name: '', role: 'participant', gateway: false } as const;
  const session = new Session(
    identity,
    () => {},
    () => {
      ended += 1;
    },
  );
  session.attach(socket(), 0);
  const flood = () => {
    for (let count = 0; count < 3_000; count++) session.send({ type: 'left', endpoint: '1' });
  };
  flood();
  session.pong(2_000);
  vi.advanceTimersByTime(GRACE_MS - 1_000);
  // Confirming one more message renews confirmedAt, by now RESUME_MS + 1_000 old; without that,
  // the next flood would end the session on passing 2_000 waiting messages.
  session.pong(2_001);
  flood();
  expect(ended).toBe(0);
  vi.advanceTimersByTime(GRACE_MS);
  // Only a send checks for a stuck client, so the elapsed time needs this one to take effect.
  session.send({ type: 'left', endpoint: '1' });
  expect(ended).toBe(1);
});
