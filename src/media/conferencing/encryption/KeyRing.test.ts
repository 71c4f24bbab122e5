/*
 * Takes one sender through both kinds of key change, while each ring holds just the secrets it is
 * handed here.
 */
import { expect, test } from 'vitest';
import { KeyRing, newSecret, nextSecret, STEPS } from './KeyRing';

const frame = new Uint8Array(40).map((_, index) => index).buffer;
const text = (bytes: ArrayBuffer | undefined) => bytes && Buffer.from(bytes).toString('hex');

test('receivers follow a sender who moves on, and newcomers read nothing of what went before', async () => {
  const [sender, early, late] = [new KeyRing(), new KeyRing(), new KeyRing()];
  expect(await sender.seal('audio', frame, 1)).toBeUndefined();
  const first = newSecret();
  sender.add(STEPS, first, true);
  early.add(STEPS, first);
  const before = (await sender.seal('audio', frame, 1))!;
  expect(text(await early.open(before, 1))).toBe(text(frame));

  // somebody comes, and then another one
  const third = await nextSecret(await nextSecret(first));
  sender.add(STEPS + 2, third, true);
  late.add(STEPS + 2, third);
  const after = (await sender.seal('audio', frame, 1))!;
  // `early` still holds only number 256: for a frame numbered 258 it derives twice from there and
  // arrives at the same secret as `late`, who was handed it.
  for (const ring of [early, late]) expect(text(await ring.open(after, 1))).toBe(text(frame));
  expect(await late.open(before, 1)).toBeUndefined();

  // somebody has left: only those who are given the new secret read on
  const next = newSecret();
  sender.add(2 * STEPS, next, true);
  late.add(2 * STEPS, next);
  const last = (await sender.seal('video', frame, 10))!;
  expect(text(await late.open(last, 10))).toBe(text(frame));
  // 512 / 256 is 2, where 256 to 258 give 1: `early` has no secret in that group to derive from.
  expect(await early.open(last, 10)).toBeUndefined();
});
