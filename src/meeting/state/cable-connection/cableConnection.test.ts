/*
 * Checks the path from the cable callbacks through dispatched actions to the events of
 * `QuenzoWebsocketStore`, and the way pushes are handed on. Each test makes its own
 * `UpdateClients` over a fake cable and plays the service by calling the captured callbacks. Fake
 * timers stand in for the 30 seconds of waiting.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { CableCallbacks } from '@/core/channels';
import { errorReporter } from '@/core/errors';
import { openMeeting } from '../testMeeting';
import { QuenzoWebsocketStore } from './index';
import { UpdateClients } from './UpdateClientsChannel';

const states: unknown[] = [];
let end: () => void;
beforeEach(() => {
  openMeeting();
  vi.useFakeTimers();
  // The array is emptied in place because the listener pushes into this same one.
  states.length = 0;
  end = QuenzoWebsocketStore.listen('QUENZO_WEBSOCKET_STATE', (state) => states.push(state));
});
afterEach(() => {
  end();
  vi.useRealTimers();
});

function connect() {
  let callbacks: CableCallbacks = {};
  const subscribe = vi.fn((_: object, given: CableCallbacks) => {
    callbacks = given;
    return { perform: vi.fn(), unsubscribe: vi.fn() };
  });
  const channel = new UpdateClients({ createSubscription: subscribe });
  channel.subscribeToUpdateClientsChannel();
  // `service` is a function so that it reads the callbacks at the time of the call, after
  // subscribing has replaced the empty object.
  return { channel, subscribe, service: () => callbacks as Required<CableCallbacks> };
}
const drop = { willAttemptReconnect: true };
const timeout = { connected: false, timeout: true };

it('ends the media 30 s after the latest drop, unless the connection or the meeting is over', () => {
  const { channel, service } = connect();
  service().connected();
  service().disconnected(drop);
  vi.advanceTimersByTime(10_000);
  service().connected();
  // 60 s is well past the limit, so a timer that survived the reconnect would show here.
  vi.advanceTimersByTime(60_000);
  expect(states).not.toContainEqual(timeout);

  service().disconnected(drop);
  vi.advanceTimersByTime(20_000);
  // This second drop, 20 s after the first, starts the 30 s anew. At 29,999 ms nothing has ended
  // yet, though 49,999 ms have passed since the first drop; one more millisecond ends the media.
  service().disconnected(drop);
  vi.advanceTimersByTime(29_999);
  expect([states.at(-1), QuenzoWebsocketStore.isReady()]).toEqual([{ connected: false }, true]);
  vi.advanceTimersByTime(1);
  expect(states.at(-1)).toEqual(timeout);

  // Leaves a timer running, which unsubscribing must clear.
  service().disconnected(drop);
  channel.unsubscribeFromUpdateClientsChannel();
  states.length = 0;
  vi.advanceTimersByTime(60_000);
  expect(states).toEqual([]);
});

it('hands pushes on by their name, and puts only that into reports', () => {
  const { channel, subscribe, service } = connect();
  expect(subscribe.mock.calls[0]?.[0]).toEqual({ channel: 'UpdateClientsChannel', participant_token: 'key' });
  const heard = vi.fn();
  channel.on('update_meeting', heard);
  service().received({ name: 'update_meeting', attributes: { a: 1 }, content: { pin: '48210' } });
  expect(heard).toHaveBeenCalledWith({ a: 1 }, { pin: '48210' });
  expect(errorReporter.environment.last_websocket_event).toBe('update_meeting');
});
