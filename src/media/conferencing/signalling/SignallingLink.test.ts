/*
 * Drives a SignallingLink through fake sockets and a fake clock, with the test speaking as the
 * service. The helper start() collects the sockets that the link creates and the events that it
 * emits, in order. The tests then open, silence or close the latest socket, move the clock, and
 * compare the events and the frames sent.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { setLogLevel } from '../log';
import type { ClientFrame, ServiceFrame } from './protocol';
import { SignallingLink } from './SignallingLink';

beforeEach(() => {
  vi.useFakeTimers();
  setLogLevel('error');
});
afterEach(() => void vi.useRealTimers());

/**
 * Closing it doesn't call onclose, so a test that wants a drop calls that itself.
 */
class FakeSocket {
  readyState = 0;
  readonly sent: ClientFrame[] = [];
  onopen?: () => void;
  onclose?: () => void;
  onmessage?: (event: { data: string }) => void;
  send = (text: string) => void this.sent.push(JSON.parse(text));
  close() {
    this.readyState = 3;
  }
  say = (frame: ServiceFrame) => this.onmessage?.({ data: JSON.stringify(frame) });
  open(frame: ServiceFrame = { welcome: { session: 's', received: 0 } }) {
    // The link writes only while readyState is 1, so this comes before onopen, which sends the
    // hello.
    this.readyState = 1;
    this.onopen?.();
    this.say(frame);
  }
}

function start() {
  const sockets: FakeSocket[] = [];
  const events: string[] = [];
  const link = new SignallingLink(
    'ws://service',
    () => `token ${sockets.length}`,
    () => {
      const socket = new FakeSocket();
      sockets.push(socket);
      return socket as unknown as WebSocket;
    },
  );
  for (const event of ['open', 'suspended', 'resumed'] as const) link.on(event, () => events.push(event));
  link.on('failed', (name) => events.push(name)).on('ended', (reason) => events.push(reason));
  link.connect();
  return { link, events, sockets, socket: () => sockets.at(-1)! };
}

test('a silent socket is given up, and the next one carries on where it stopped', () => {
  const { link, events, socket } = start();
  socket().open();
  link.send({ type: 'subject', subject: 'one' });
  // Beats at 5 and 10 seconds ping without an answer, the one at 15 drops the socket, and a retry
  // without delay opens the next.
  vi.advanceTimersByTime(16_000);
  link.send({ type: 'subject', subject: 'two' });
  expect(events).toEqual(['open', 'suspended']);
  // The service has got message 1, so only message 2 is sent again, after the hello.
  socket().open({ welcome: { session: 's', received: 1 } });
  expect(events).toEqual(['open', 'suspended', 'resumed']);
  expect(socket().sent).toMatchObject([
    { hello: { token: 'token 2', session: 's', received: 0 } },
    { n: 2, body: { subject: 'two' } },
  ]);
});

test.each([
  [
    'the service can’t be reached at first',
    0,
    (socket: FakeSocket) => socket.onclose?.(),
    'connection.otherError',
  ],
  [
    'the token is void',
    0,
    (socket: FakeSocket) => socket.open({ refused: 'token' }),
    'connection.passwordRequired',
  ],
  [
    'the session has run out',
    1,
    (socket: FakeSocket) => socket.open({ refused: 'session' }),
    'connection.droppedError',
  ],
  [
    'the same person joined elsewhere',
    1,
    (socket: FakeSocket) => socket.open({ ended: 'stale user' }),
    'stale user',
  ],
])('it ends when %s', (_, drops, act, expected) => {
  const { link, events, socket, sockets } = start();
  // With a session a drop only suspends the link, and the 1 ms lets the second socket come.
  // Without one the first drop is final.
  if (drops) {
    socket().open();
    socket().onclose?.();
    vi.advanceTimersByTime(1);
  }
  act(socket());
  expect([events.at(-1), link.open]).toEqual([expected, false]);
  const { length } = sockets;
  vi.advanceTimersByTime(120_000);
  expect(sockets).toHaveLength(length);
});

test('it looks for a way back however long that takes; a night’s sleep is not judged by its length', () => {
  const { events, socket } = start();
  socket().open();
  // Moves the clock but fires no timers, as sleep does. The next beat finds a gap of more than 15
  // seconds and counts the silence from zero.
  vi.setSystemTime(Date.now() + 8 * 3600_000);
  vi.advanceTimersByTime(6_000);
  socket().say({ pong: 0 });
  expect(events).toEqual(['open']);
  socket().onclose?.();
  for (let second = 0; second < 600; second += 1) {
    vi.advanceTimersByTime(1_000);
    // Between retries the latest socket is already given up, and its onclose is ignored.
    socket().onclose?.();
  }
  expect(events).toEqual(['open', 'suspended']);
  // As long as the longest retry delay, so that a fresh socket is there to open.
  vi.advanceTimersByTime(2_000);
  socket().open();
  expect(events).toEqual(['open', 'suspended', 'resumed']);
});
