import type { MediaKind } from '../types';

const IV_BYTES = 12;
const ALGORITHM = 'AES-GCM';

export const createKey = (): Promise<CryptoKey> =>
  crypto.subtle.generateKey({ name: ALGORITHM, length: 256 }, true, ['encrypt', 'decrypt']);
export const exportKey = (key: CryptoKey): Promise<JsonWebKey> => crypto.subtle.exportKey('jwk', key);
export const importKey = (key: JsonWebKey): Promise<CryptoKey> =>
  crypto.subtle.importKey('jwk', key, ALGORITHM, false, ['decrypt']);

/** How many bytes the browser reads itself, to cut a frame into packets and put it together again. */
export function clearBytes(kind: MediaKind, keyFrame: boolean): number {
  if (kind === 'audio') return 1;
  return keyFrame ? 10 : 3;
}

/**
 * A frame goes as its clear bytes, the encrypted rest with its seal over both, and the number it was sealed with.
 * No number may come twice with one key: every key serves one sender, which counts each kind for itself.
 */
export async function encryptFrame(
  key: CryptoKey,
  kind: MediaKind,
  count: number,
  frame: ArrayBuffer,
  clear: number,
  keyNumber = 0,
) {
  const iv = new Uint8Array(IV_BYTES);
  const view = new DataView(iv.buffer);
  view.setUint32(0, keyNumber);
  view.setUint8(0, kind === 'audio' ? 1 : 2);
  view.setBigUint64(4, BigInt(count));
  const head = new Uint8Array(frame, 0, Math.min(clear, frame.byteLength));
  const body = new Uint8Array(frame, head.length);
  const sealed = await crypto.subtle.encrypt({ name: ALGORITHM, iv, additionalData: head }, key, body);
  const result = new Uint8Array(head.length + sealed.byteLength + IV_BYTES);
  result.set(head);
  result.set(new Uint8Array(sealed), head.length);
  result.set(iv, head.length + sealed.byteLength);
  return result.buffer;
}

/** The number of the sender's key with which a frame is sealed: up to 24 bits. */
export const keyNumberOf = (frame: ArrayBuffer): number =>
  new DataView(frame, frame.byteLength - IV_BYTES).getUint32(0) & 0xffffff;

/** Fails for a frame that isn't from the holder of this key, or was changed on its way. */
export async function decryptFrame(key: CryptoKey, frame: ArrayBuffer, clear: number) {
  const iv = new Uint8Array(frame, frame.byteLength - IV_BYTES);
  const head = new Uint8Array(frame, 0, clear);
  const sealed = new Uint8Array(frame, clear, frame.byteLength - IV_BYTES - clear);
  const body = await crypto.subtle.decrypt({ name: ALGORITHM, iv, additionalData: head }, key, sealed);
  const result = new Uint8Array(clear + body.byteLength);
  result.set(head);
  result.set(new Uint8Array(body), clear);
  return result.buffer;
}
