/*
 * Replaces the creation of subscriptions on the shared CableConsumer, so channels that use it
 * reach no worker. Subscriptions are held in a list, performs are recorded, and a test plays the
 * service by calling the callbacks of a channel by name.
 */
import { vi } from 'vitest';
import { type CableCallbacks, CableConsumer } from './CableConsumer';
import type { ChannelIdentifier, ChannelMessage } from './ChannelMessage';

/**
 * Takes the place of the cable in a test, for every channel of the program:
 *
 *   const cable = fakeCable();
 *   cable.confirm('PollChannel');
 *   cable.push('PollChannel', { event: 'CREATE', record });
 *   expect(cable.performs).toEqual([['PollChannel', 'vote', { answer: 1 }]]);
 */
export function fakeCable() {
  const held: { identifier: ChannelIdentifier; callbacks: CableCallbacks }[] = [];
  const performs: [channel: string, action: string, data: object][] = [];
  // The channel looks this method up when it subscribes, so channels built before the fake are
  // covered too. Those given another client are not.
  vi.spyOn(CableConsumer, 'createSubscription').mockImplementation((identifier, callbacks) => {
    const subscription = { identifier, callbacks };
    held.push(subscription);
    return {
      perform: (action, data = {}) => void performs.push([identifier.channel, action, data]),
      unsubscribe: () => void held.splice(held.indexOf(subscription), 1),
    };
  });
  const to = (channel: string, act: (callbacks: CableCallbacks) => void) => {
    // The filter makes a new list, so a callback may unsubscribe, as a rejected channel does,
    // without disturbing the loop.
    const found = held.filter(({ identifier }) => identifier.channel === channel);
    if (found.length === 0) throw new Error(`Nobody has subscribed ${channel}.`);
    for (const { callbacks } of found) act(callbacks);
  };
  return {
    performs,
    /** The identifiers that are subscribed now. */
    subscribed: () => held.map(({ identifier }) => identifier),
    confirm: (channel: string) => to(channel, ({ connected }) => connected?.()),
    reject: (channel: string) => to(channel, ({ rejected }) => rejected?.()),
    drop: (channel: string) =>
      to(channel, ({ disconnected }) => disconnected?.({ willAttemptReconnect: true })),
    push: (channel: string, message: ChannelMessage) => to(channel, ({ received }) => received?.(message)),
  };
}
