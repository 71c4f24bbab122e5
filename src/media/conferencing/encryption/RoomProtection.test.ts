/*
 * Runs several `RoomProtection` instances side by side, with the worker replaced by a map of real
 * `KeyRing`s and the service by a direct call to the other person's `receive`. `join` and `leave`
 * change who is there, and `readers` seals a frame with the sender's own ring and tries it on the
 * others'. Keys are agreed on asynchronously and replaced by timers, so the tests poll for the
 * outcome.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { RingMessage } from './frames.worker';
import { KeyRing } from './KeyRing';
import { type KeyMessage, RoomProtection } from './RoomProtection';

const frame = new Uint8Array(40).map((_, index) => index).buffer;
const rings = new Map<string, KeyRing>();
vi.mock('./MediaProtection', () => ({
  frameWorker: () => ({
    postMessage({ ring: name, secret }: RingMessage) {
      if (!secret) return void rings.delete(name);
      const ring = rings.get(name) ?? new KeyRing();
      rings.set(name, ring);
      ring.add(secret.number, secret.value, secret.isCurrent);
    },
  }),
}));

const said: KeyMessage[] = [];
const people = new Map<string, RoomProtection>();
function join(id: string) {
  const person = new RoomProtection(id, async (to, message) => {
    said.push(message);
    // Delivers in a later microtask, as `receive` must not run inside the sender's call.
    await undefined;
    people.get(to)?.receive(id, message);
  });
  for (const [other, theirs] of people) {
    theirs.welcome(id);
    person.welcome(other);
  }
  // Added after the loop, so nobody greets themselves. Messages go out from promise callbacks,
  // which find this entry by then.
  people.set(id, person);
}
function leave(id: string) {
  people.delete(id);
  for (const theirs of people.values()) theirs.forget(id);
}
/** Who reads what somebody sends now. */
async function readers(sender: string) {
  const sent = await rings.get(`${sender}/${sender}`)!.seal('audio', frame, 1);
  const readers: string[] = [];
  for (const id of ['a', 'b', 'c', 'd'])
    if (id !== sender && (await rings.get(`${id}/${sender}`)?.open(sent!, 1))) readers.push(id);
  return readers;
}

beforeEach(() => {
  rings.clear();
  people.clear();
  said.length = 0;
});
afterEach(() => {
  for (const person of people.values()) person.close();
});

test('whoever leaves right after somebody else reads nothing more either', async () => {
  for (const id of ['a', 'b', 'c', 'd']) join(id);
  await expect.poll(() => readers('a')).toEqual(['b', 'c', 'd']);
  const kept = rings.get('c/a')!;
  said.length = 0;
  // The three who stay each give their next secret to two others: 3 × 2 = 6 messages, counted from
  // the emptied `said`.
  leave('b');
  // the next secret is with everybody who is still there
  await expect.poll(() => said.length, { timeout: 3_000 }).toBeGreaterThanOrEqual(6);
  // By now `c` holds the secret that `a` is about to use. Only the rotation after that one shuts
  // `c` out, hence the longer timeout.
  leave('c');
  await expect
    .poll(async () => kept.open((await rings.get('a/a')!.seal('audio', frame, 1))!, 1), { timeout: 4_000 })
    .toBeUndefined();
  await expect.poll(() => readers('a')).toEqual(['d']);
});

test('all in the room read each other, and whoever has left reads nothing more', async () => {
  for (const id of ['a', 'b', 'c']) join(id);
  await expect.poll(() => readers('a')).toEqual(['b', 'c']);
  join('d');
  await expect.poll(() => readers('a')).toEqual(['b', 'c', 'd']);
  await expect.poll(() => readers('d')).toEqual(['a', 'b', 'c']);
  // somebody who only pretends to have a key keeps nobody from changing theirs
  people.get('a')!.receive('x', { publicKey: btoa('no key') });
  // what they hold stays with them
  const kept = rings.get('b/a')!;
  // After 300 ms of gathering and 700 ms of notice, `a` seals with a number from the next group of
  // 256, which `kept` can't derive.
  leave('b');
  await expect.poll(() => readers('a'), { timeout: 3_000 }).toEqual(['c', 'd']);
  await expect
    .poll(async () => kept.open((await rings.get('a/a')!.seal('audio', frame, 1))!, 1), { timeout: 3_000 })
    .toBeUndefined();
  await expect.poll(() => readers('a')).toEqual(['c', 'd']);
});
