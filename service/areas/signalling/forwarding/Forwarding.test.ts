/*
 * Lets people join a `Forwarding` one by one, with faked servers and sessions, and compares its
 * way with what each of them hears. Timers are faked too, so waits pass only when a test moves the
 * clock.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { ServiceMessage } from '../../../../src/media/conferencing/signalling/protocol';
import type { Endpoint } from './ForwardedRoom';
import { Forwarding } from './Forwarding';
import type { ForwardingServers } from './ForwardingServers';

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/** People come one after the other, and then one of them shares a screen. */
function call(people: number, servers: Partial<ForwardingServers>) {
  const heard: string[][] = [];
  const endpoints = new Map<string, Endpoint>();
  const forwarding = new Forwarding('room', endpoints, servers as ForwardingServers);
  for (const name of [...Array.from({ length: people }, (_, index) => String(index + 1)), 'c1']) {
    const said: string[] = [];
    heard.push(said);
    const send = (message: ServiceMessage) =>
      said.push('way' in message ? `${message.type} ${message.way}` : message.type);
    const endpoint = { id: name, name, session: { send } };
    endpoints.set(name, endpoint);
    // Must come before `warn`, which stays silent once a way has begun. Otherwise the fifth person
    // would set off "crowded" although a server is available.
    forwarding.follow(endpoint);
    forwarding.warn();
  }
  return { forwarding, heard };
}

test('four people and a screen go from page to page', () => {
  const { forwarding, heard } = call(4, { available: true });
  expect([forwarding.way, heard.flat()]).toEqual([0, []]);
});

test('without a server, people learn what a large call means, each of them once', () => {
  const { forwarding, heard } = call(6, { available: false });
  // The fifth arrival warns all five, then the sixth person and the screen each hear it as they
  // come: seven lists, one entry each.
  expect([forwarding.way, heard]).toEqual([0, Array(7).fill(['crowded'])]);
});

test('a server that doesn’t start leaves the call as it is, and is tried again later', async () => {
  const open = vi.fn(() => Promise.reject(new Error('no')));
  const { forwarding, heard } = call(5, { available: true, open });
  expect([forwarding.way, heard[0]]).toEqual([1, ['forwarding 1']]);
  // Lets the rejection through without moving the clock.
  await vi.advanceTimersByTimeAsync(0);
  expect([forwarding.way, heard[0]]).toEqual([0, ['forwarding 1', 'forwarding 0', 'crowded']]);
  // Passes the 30 seconds of rest, after which `follow` tries again. That failure starts another
  // rest, so no third attempt comes yet.
  await vi.advanceTimersByTimeAsync(31_000);
  expect(open).toHaveBeenCalledTimes(2);
  forwarding.close();
});
