/*
 * Drives channels from end to end: a CableChannel speaks through a page's client to a TestCable
 * service, and the tests compare what the service heard with what the channel emitted. Delivery is
 * asynchronous, so a step waits until one side shows the effect of the step before. The last two
 * tests do without that service: one pushes records through fakeCable, the other gives openCable
 * ports made by hand.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { ResourceSlice, sliceStore } from '@/core/slices';
import type { FromCable, ToCable } from './cableMessages';
import { fakeCable } from './fakeCable';
import { CableChannel, type ChannelMessage } from './index';
import { openCable } from './openCable';
import type { CablePort } from './serveTab';
import { openTab, TestCable } from './testCable';

const ROOM = { channel: 'RoomChannel', pin: 7 };

interface Messages {
  update_room: [message: ChannelMessage & { name: string }];
}

/**
 * Collects events in the order of their arrival: channel events as arrays of the short name and
 * its arguments, room updates as the bare name. One array for both lets a test check their order
 * too.
 */
const log = (channel: CableChannel<Messages>) => {
  const events: unknown[] = [];
  for (const event of ['CONNECTED', 'REJECTED', 'DISCONNECTED', 'RECONNECTED', 'DATA_RECEIVED'] as const)
    channel.on(`CHANNEL_${event}`, (...args: unknown[]) => events.push([event, ...args]));
  channel.on('update_room', ({ name }) => events.push(name));
  return events;
};

// For the whole file: a page that is left ends its connection half a second later, after its test.
Object.assign(globalThis, { addEventListener: vi.fn(), removeEventListener: vi.fn() });

describe('CableChannel', () => {
  let service: TestCable;
  let tab: ReturnType<typeof openTab>;
  let channel: CableChannel<Messages>;
  beforeEach(async () => {
    // Retries wait for a random share of their delay. With 0 the first one comes after 500 * 0.5 =
    // 250 ms, soon enough for waitFor.
    vi.spyOn(Math, 'random').mockReturnValue(0);
    service = await TestCable.start();
    tab = openTab(() => service.url);
    channel = new CableChannel<Messages>('RoomChannel', tab.cable);
    // Vitest runs a function returned from beforeEach after the test. The page leaves before its
    // service closes.
    return () => {
      tab.leave();
      service.close();
    };
  });

  it('keeps performs until the confirmation, and hands each message to its listeners', async () => {
    service.holdBack();
    const events = log(channel);
    // The undefined role must not reach the service, so the subscription equals ROOM, which has no
    // role.
    channel.subscribe({ pin: 7, role: undefined });
    channel.perform('join_call');
    channel.perform('ping', { at: 1 });
    await vi.waitFor(() => expect(service.subscribed).toEqual([[ROOM]]));
    // The service knows the subscription but hasn't confirmed it, so both performs still wait in
    // the channel's queue.
    expect([service.heard, channel.isConnected()]).toEqual([['subscribe RoomChannel'], false]);
    service.confirm();
    await vi.waitFor(() => expect(service.heard).toHaveLength(3));
    service.push(ROOM, { event: 'update_room', name: 'Blue' });
    // A message with an event goes to that name alone. Nobody listens to this one, and it must not
    // turn up as DATA_RECEIVED.
    service.push(ROOM, { event: 'unheard_of' });
    // An array has no event property, so it takes the path of messages that name none.
    service.push(ROOM, ['plain']);
    await vi.waitFor(() => expect(events).toEqual([['CONNECTED'], 'Blue', ['DATA_RECEIVED', ['plain']]]));
    expect(service.heard).toEqual(['subscribe RoomChannel', 'join_call {}', 'ping {"at":1}']);
  });

  it('leaves nothing behind when it is ended or changed before the confirmation', async () => {
    service.holdBack();
    channel.subscribe({ pin: 1 });
    channel.perform('join_call');
    await vi.waitFor(() => expect(service.subscribed).toEqual([[{ ...ROOM, pin: 1 }]]));
    // Subscribing again ends the first subscription, which also clears the queue: the join_call
    // meant for pin 1 must not be sent for pin 7.
    channel.subscribe({ pin: 7 });
    const other = new CableChannel('OtherChannel', tab.cable);
    other.subscribe();
    other.unsubscribe();
    await vi.waitFor(() => expect(service.heard).toContain('unsubscribe OtherChannel'));
    expect(service.subscribed).toEqual([[ROOM]]);
    service.confirm();
    await vi.waitFor(() => expect(channel.isConnected()).toBe(true));
    expect([other.isConnected(), service.heard.filter((heard) => heard.startsWith('join'))]).toEqual([
      false,
      [],
    ]);
  });

  it('says that the service refuses, and sends the last words of a closing page unconfirmed', async () => {
    const closed = new CableChannel<Messages>('ClosedChannel', tab.cable);
    const events = log(closed);
    closed.subscribe();
    await vi.waitFor(() => expect(events).toEqual([['REJECTED']]));
    service.holdBack();
    channel.subscribe();
    channel.perform('join_call');
    // A closing perform flushes the whole queue while the channel is still subscribing, so the
    // join_call before it goes out as well, in order.
    channel.perform('leave_call', {}, { closing: true });
    channel.unsubscribe();
    tab.leave();
    await vi.waitFor(() => expect(service.subscribed).toEqual([]));
    expect(service.heard.slice(-3)).toEqual(['join_call {}', 'leave_call {}', 'unsubscribe RoomChannel']);
  });

  it('comes back after a drop, and sends then what was said meanwhile', async () => {
    const events = log(channel);
    channel.subscribe();
    await vi.waitFor(() => expect(channel.isConnected()).toBe(true));
    service.drop();
    await vi.waitFor(() => expect(channel.isConnected()).toBe(false));
    // The channel is disconnected here, so this waits in the queue until the connection is
    // confirmed again.
    channel.perform('raise_hand');
    await vi.waitFor(() => expect(service.heard).toContain('raise_hand {}'));
    // The queue is flushed just before RECONNECTED is emitted, within one call. Once the service
    // has heard raise_hand, the event is therefore in the log.
    expect(events).toEqual([
      ['CONNECTED'],
      ['DISCONNECTED', { willAttemptReconnect: true }],
      ['RECONNECTED'],
    ]);
  });

  it('says nothing after a drop that is out of date by then, or was taken back', async () => {
    channel.subscribe();
    await vi.waitFor(() => expect(channel.isConnected()).toBe(true));
    service.drop();
    await vi.waitFor(() => expect(channel.isConnected()).toBe(false));
    const lost = vi.fn();
    channel.on('CHANNEL_PERFORMS_LOST', lost);
    // With -1 the deadline is already a millisecond past when the command is queued, so the flush
    // is sure to drop it. The next one has a minute and survives.
    channel.perform('mute', { id: 1 }, { within: -1 });
    channel.perform('mute', { id: 2 }, { within: 60_000 });
    for (const id of [3, 4]) channel.perform('post', { id });
    // Takes back the queued post with id 3 and leaves the others, the mutes included, in their
    // order.
    channel.clear((data) => (data as { id: number }).id === 3);
    await vi.waitFor(() => expect(service.heard).toContain('post {"id":4}'));
    expect(service.heard.slice(-2)).toEqual(['mute {"id":2}', 'post {"id":4}']);
    // The event tells that something was lost by its deadline. The post that was cleared had left
    // the queue before and doesn't count.
    expect(lost).toHaveBeenCalledTimes(1);
  });

  it('says until when a command counts, by the clock of the service', async () => {
    channel.subscribe();
    await vi.waitFor(() => expect(channel.isConnected()).toBe(true));
    // The service's clock is set to 5,000 seconds, which is 5,000,000 ms. A command worth 3,000 ms
    // then counts until about 5,003,000, and the upper bound below leaves seven seconds for the
    // test's own delays.
    service.ping(5_000);
    service.push({ channel: 'RoomChannel' }, { event: 'update_room', name: 'Blue' });
    // This message follows the ping on the same connection, so once it has arrived the ping has
    // been read too.
    await new Promise<void>((heard) => void channel.on('update_room', () => heard()));
    channel.perform('mute', { id: 1 }, { within: 3_000 });
    await vi.waitFor(() => expect(service.heard.at(-1)).toMatch(/^mute/));
    const { id, valid_until } = JSON.parse(service.heard.at(-1)!.slice('mute '.length));
    expect(id).toBe(1);
    expect(valid_until).toBeGreaterThanOrEqual(5_003_000);
    expect(valid_until).toBeLessThan(5_010_000);
  });

  it('never says what came after it had been left, once something else has begun', async () => {
    channel.subscribe();
    channel.unsubscribe();
    // Said after leaving, so it stays in the queue for the next subscription, until the call below
    // drops it.
    channel.perform('leave_call');
    CableChannel.forgetLateWords();
    channel.perform('prepare');
    // No subscription is held at this point, so nothing is ended and the queue isn't cleared:
    // prepare survives.
    channel.subscribe();
    channel.perform('join_call');
    // The channel is subscribing now, so this call must leave its queue alone.
    CableChannel.forgetLateWords();
    await vi.waitFor(() => expect(service.heard.slice(-2)).toEqual(['prepare {}', 'join_call {}']));
    expect(service.heard).not.toContain('leave_call {}');
  });

  it('moves to another service with the API base, also while the first is still being reached', async () => {
    const [first, second] = [service, await TestCable.start()];
    let current = first;
    const moving = openTab(() => current.url);
    const moved = new CableChannel('RoomChannel', moving.cable);
    moved.subscribe({ pin: 7 });
    // The moves follow each other without waiting, so connections are given up while they may
    // still be opening. The last address has to win, and the first service must be left without a
    // subscription.
    for (const next of [second, first, second]) {
      current = next;
      moving.dispatcher.dispatch({ type: 'API_BASE_CHANGED' });
    }
    await vi.waitFor(() => expect([first.subscribed, second.subscribed]).toEqual([[], [[ROOM]]]));
    await vi.waitFor(() => expect(moved.isConnected()).toBe(true));
    second.close();
  });

  it('connects anew when the page has another session', async () => {
    const events = log(channel);
    channel.subscribe({ pin: 7 });
    await vi.waitFor(() => expect(channel.isConnected()).toBe(true));
    tab.dispatcher.dispatch({ type: 'SESSION_RENEWED' });
    // The move reports a disconnection that will be followed by a new attempt, so the channel sees
    // a reconnection and not a first connection.
    await vi.waitFor(() => expect(events.at(-1)).toEqual(['RECONNECTED']));
    await vi.waitFor(() => expect(service.subscribed).toEqual([[ROOM]]));
  });

  it('gives each page its own messages, and lets go of those of a page that is gone', async () => {
    const neighbour = openTab(() => service.url);
    const theirs = new CableChannel<Messages>('RoomChannel', neighbour.cable);
    const events = [log(channel), log(theirs)];
    channel.subscribe({ pin: 7 });
    theirs.subscribe({ pin: 8 });
    await vi.waitFor(() => expect([channel, theirs].map((one) => one.isConnected())).toEqual([true, true]));
    service.push({ ...ROOM, pin: 8 }, { event: 'update_room', name: 'Theirs' });
    service.push(ROOM, { event: 'update_room', name: 'Ours' });
    // Entry 0 of each log is CONNECTED, so entry 1 is the first message that page received.
    await vi.waitFor(() => expect(events.map((one) => one[1])).toEqual(['Ours', 'Theirs']));
    neighbour.leave();
    await vi.waitFor(() => expect(service.subscribed).toEqual([[ROOM]]));
    // Two events for each page: its connection and its own message. A message delivered to both
    // would raise the count.
    expect(events.flat()).toHaveLength(4);
  });
});

it('brings pushed records into the slice of a channel', () => {
  const polls = new ResourceSlice<{ id: number; title: string }>('testPolls');
  const cable = fakeCable();
  class PollChannel extends CableChannel {
    override getStoreInfo() {
      return { slice: polls, store: sliceStore };
    }
  }
  // No confirmation is needed, since received messages are handled whatever state the channel is
  // in.
  new PollChannel('PollChannel').subscribe();
  const held = polls.map({ recordMapper: ({ title }) => title });
  // Each step is a pushed message and the titles expected after it, newest first. The steps build
  // on each other: an update for an unknown id adds nothing, and an event without records changes
  // nothing.
  const steps: [ChannelMessage, string[]][] = [
    [
      {
        records: [
          { id: 1, title: 'one' },
          { id: 2, title: 'two' },
        ],
      },
      ['two', 'one'],
    ],
    [{ event: 'CREATE', record: { id: 3, title: 'three' } }, ['three', 'two', 'one']],
    [{ event: 'UPDATE', record: { id: 2, title: 'TWO' } }, ['three', 'TWO', 'one']],
    [{ event: 'UPDATE', record: { id: 9, title: 'gone long ago' } }, ['three', 'TWO', 'one']],
    [{ event: 'DELETE', record: { id: 1 } }, ['three', 'TWO']],
    [{ event: 'typing' }, ['three', 'TWO']],
  ];
  for (const [message, titles] of steps) {
    cable.push('PollChannel', message);
    expect(held(sliceStore.getState())).toEqual(titles);
  }
});

it('tells another worker all that was said, when the script of the first didn’t arrive', async () => {
  vi.useFakeTimers();
  const workers: { port: CablePort<FromCable, ToCable>; heard: ToCable[]; fail: (event: Event) => void }[] =
    [];
  // Each call stands for starting one worker: it notes what that worker is told and keeps the
  // function that reports its failure.
  const cable = openCable((fail) => {
    const heard: ToCable[] = [];
    const port = { onmessage: null, postMessage: (message: ToCable) => void heard.push(message) };
    workers.push({ port, heard, fail });
    return port;
  });
  const received = vi.fn();
  cable.onmessage = received;
  cable.postMessage({ type: 'connect', url: 'ws://service' });
  workers[0]!.fail(new Event('error'));
  // Said after the failure but before a second worker exists, so it must be kept and repeated
  // along with the address.
  cable.postMessage({ type: 'unsubscribe', id: 1 });
  await vi.advanceTimersByTimeAsync(2_000);
  vi.useRealTimers();
  // An answer from the second worker has to reach the handler that was set on the cable while the
  // first was in use.
  workers[1]!.port.onmessage?.({ data: { type: 'connected', id: 1 } } as MessageEvent<FromCable>);
  expect(workers.map(({ heard }) => heard.map(({ type }) => type))).toEqual([
    ['connect', 'unsubscribe'],
    ['connect', 'unsubscribe'],
  ]);
  expect(received).toHaveBeenCalledTimes(1);
});
