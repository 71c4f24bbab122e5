import type { MediaKind } from '../types';
import { decryptFrame, encryptFrame, keyNumberOf } from './frameCipher';

const ALGORITHM = 'AES-GCM';
/** How many secrets of a sender are kept: its last frames may overtake the news of the next. */
const KEPT = 4;
/** A number is that of a secret, and how often it has moved on since. */
export const STEPS = 256;

async function derive(secret: BufferSource, purpose: string): Promise<ArrayBuffer> {
  const key = await crypto.subtle.importKey('raw', secret, 'HKDF', false, ['deriveBits']);
  const info = new TextEncoder().encode(purpose);
  return crypto.subtle.deriveBits({ name: 'HKDF', hash: 'SHA-256', salt: new Uint8Array(), info }, key, 256);
}

export const newSecret = (): ArrayBuffer => crypto.getRandomValues(new Uint8Array(32)).buffer;
/** There is no way back: whoever is given the next secret can't read what was sent before. */
export const nextSecret = (secret: ArrayBuffer): Promise<ArrayBuffer> => derive(secret, 'next');

/** What one sender's frames are sealed with, as the sender and each of its receivers hold it. */
export class KeyRing {
  readonly #secrets = new Map<number, ArrayBuffer>();
  readonly #keys = new Map<number, Promise<CryptoKey | undefined>>();
  readonly #counts: Record<MediaKind, number> = { audio: 0, video: 0 };
  #current: number | undefined;

  /** With `isCurrent`, frames are sealed with it from now on. */
  add(number: number, secret: ArrayBuffer, isCurrent = false): void {
    this.#secrets.set(number, secret);
    this.#keys.delete(number);
    for (const old of [...this.#secrets.keys()].slice(0, -KEPT)) this.#secrets.delete(old);
    if (isCurrent) this.#current = number;
  }

  /** Gives nothing while there is no key. */
  async seal(kind: MediaKind, frame: ArrayBuffer, clear: number): Promise<ArrayBuffer | undefined> {
    const number = this.#current;
    const key = number === undefined ? undefined : await this.#keyOf(number);
    // the count goes on whatever key it is: none of them ever sees the same one twice
    return key && encryptFrame(key, kind, ++this.#counts[kind], frame, clear, number);
  }

  async open(frame: ArrayBuffer, clear: number): Promise<ArrayBuffer | undefined> {
    const key = await this.#keyOf(keyNumberOf(frame));
    return key && decryptFrame(key, frame, clear);
  }

  #keyOf(number: number): Promise<CryptoKey | undefined> {
    const known = this.#keys.get(number);
    if (known) return known;
    const from = [...this.#secrets.keys()].findLast(
      (one) => one <= number && Math.floor(one / STEPS) === Math.floor(number / STEPS),
    );
    if (from === undefined) return Promise.resolve(undefined);
    const key = this.#make(from, number);
    this.#keys.set(number, key);
    for (const old of [...this.#keys.keys()].slice(0, -KEPT)) this.#keys.delete(old);
    return key;
  }

  /** The sender moves on by itself when somebody comes. Those who were there find the way alone. */
  async #make(from: number, number: number): Promise<CryptoKey> {
    let secret = this.#secrets.get(from)!;
    for (let step = from; step < number; step += 1) secret = await nextSecret(secret);
    const key = await derive(secret, 'frames');
    return crypto.subtle.importKey('raw', key, ALGORITHM, false, ['encrypt', 'decrypt']);
  }
}
