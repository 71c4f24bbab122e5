/*
 * Seals frames with one key and opens them with an imported copy, then checks that another key or
 * a single changed bit makes decryption fail.
 */
import { expect, test } from 'vitest';
import { clearBytes, createKey, decryptFrame, encryptFrame, exportKey, importKey } from './frameCipher';

const frame = new Uint8Array(40).map((_, index) => index).buffer;
const hex = (bytes: ArrayBuffer, from?: number, to?: number) =>
  Buffer.from(bytes.slice(from, to)).toString('hex');

test('only the holder of the key reads a frame, and only as it was sent', async () => {
  const key = await createKey();
  const theirs = await importKey(await exportKey(key));
  // 10 bytes for a video key frame, which leaves 30 of the 40 to be encrypted.
  const clear = clearBytes('video', true);
  const sent = await encryptFrame(key, 'video', 1, frame, clear);
  expect(hex(await decryptFrame(theirs, sent, clear))).toBe(hex(frame));

  // what the browser must read stays readable, the rest doesn't, and never looks the same twice
  expect(hex(sent, 0, clear)).toBe(hex(frame, 0, clear));
  expect(hex(sent)).not.toContain(hex(frame, clear, clear + 8));
  expect(hex(await encryptFrame(key, 'video', 2, frame, clear), clear)).not.toContain(
    hex(sent, clear, clear + 8),
  );

  await expect(decryptFrame(await createKey(), sent, clear)).rejects.toThrow();
  // One place in each part: the clear head, which is only authenticated, the encrypted body, and
  // the trailing number, which decryption takes as its iv.
  for (const at of [0, clear, sent.byteLength - 1]) {
    const changed = new Uint8Array(sent.slice(0));
    changed[at]! ^= 1;
    await expect(decryptFrame(theirs, changed.buffer, clear)).rejects.toThrow();
  }
});
