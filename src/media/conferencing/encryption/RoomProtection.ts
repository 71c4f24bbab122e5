import { log } from '../log';
import type { MediaKind } from '../types';
import type { RingMessage, TransformOptions } from './frames.worker';
import { newSecret, nextSecret, STEPS } from './KeyRing';
import { frameWorker } from './MediaProtection';

/** What two pages tell each other about their keys, through the service, which can read none of them. */
export type KeyMessage =
  | { publicKey: string }
  /** A secret of the sender's, sealed for the one who gets it. */
  | { number: number; sealed: string };

interface Secret {
  number: number;
  value: ArrayBuffer;
}

const CURVE = { name: 'ECDH', namedCurve: 'P-256' };
const IV_BYTES = 12;
/** Several often leave at once. */
const GATHER_MS = 300;
/** The others have the next secret before it is used. */
const AHEAD_MS = 700;

const toText = (bytes: ArrayBuffer | Uint8Array) => btoa(String.fromCharCode(...new Uint8Array(bytes)));
const toBytes = (text: string) => Uint8Array.from(atob(text), (letter) => letter.charCodeAt(0));

/**
 * Encrypts what this page sends through a server that may read none of it. Each page seals its frames with a secret of
 * its own, and gives that to each of the others under a key that only the two of them can work out. Whoever comes can't
 * read what was sent before, whoever has left can't read what is sent after.
 */
export class RoomProtection {
  readonly #me: string;
  readonly #send: (to: string, message: KeyMessage) => void;
  readonly #own = crypto.subtle.generateKey(CURVE, false, ['deriveBits']) as Promise<CryptoKeyPair>;
  /** Keys that only one endpoint and this page know, by endpoint. Once it has said one, it can't say another. */
  readonly #shared = new Map<string, CryptoKey>();
  readonly #greeted = new Set<string>();
  #secret: Secret = { number: 0, value: newSecret() };
  /** The next secret: given out already, and not in use yet. */
  #coming: Secret | undefined;
  #rotation: ReturnType<typeof setTimeout> | undefined;
  /** Whether an endpoint that was given the coming secret has left: another one has to follow it. */
  #isComingKnown = false;
  #work: Promise<unknown> = Promise.resolve();

  constructor(me: string, send: (to: string, message: KeyMessage) => void) {
    this.#me = me;
    this.#send = send;
    this.#use(this.#secret);
  }

  /** Takes a line as soon as it exists. `owner`: who sends over it, where that isn't this page. */
  cover({ sender, receiver }: RTCRtpTransceiver, owner?: string): void {
    const kind = receiver.track.kind as MediaKind;
    const options: TransformOptions = {
      side: owner ? 'receive' : 'send',
      kind,
      ring: this.#ringOf(owner ?? this.#me),
    };
    const transform = new RTCRtpScriptTransform(frameWorker(), options);
    if (owner) receiver.transform = transform;
    else sender.transform = transform;
  }

  /** Greets an endpoint that should read what this page sends from now on. */
  welcome(endpoint: string): void {
    if (this.#greeted.has(endpoint)) return;
    this.#greeted.add(endpoint);
    this.#do(async () => {
      const { number, value } = this.#secret;
      if (number % STEPS === STEPS - 1) this.#rotate();
      else this.#use({ number: number + 1, value: await nextSecret(value) });
      const key = await crypto.subtle.exportKey('raw', (await this.#own).publicKey);
      this.#send(endpoint, { publicKey: toText(key) });
    });
  }

  receive(endpoint: string, message: KeyMessage): void {
    // they may be quicker than the news of them
    this.welcome(endpoint);
    this.#do(async () => {
      if ('publicKey' in message) {
        if (this.#shared.has(endpoint)) return;
        // one that is no key leads to nothing, and must not keep the others from getting theirs
        const key = await this.#agree(endpoint, toBytes(message.publicKey));
        if (!this.#greeted.has(endpoint)) return;
        this.#shared.set(endpoint, key);
        for (const secret of [this.#secret, this.#coming]) if (secret) await this.#give(endpoint, secret);
      } else {
        const key = this.#shared.get(endpoint);
        if (!key) return;
        const sealed = toBytes(message.sealed);
        const options = this.#seal(sealed.slice(0, IV_BYTES), endpoint, this.#me, message.number);
        const value = await crypto.subtle.decrypt(options, key, sealed.slice(IV_BYTES));
        this.#post({
          ring: this.#ringOf(endpoint),
          secret: { number: message.number, value, isCurrent: false },
        });
      }
    });
  }

  /** Shuts an endpoint out of everything that is sent after this. */
  forget(endpoint: string): void {
    if (!this.#greeted.delete(endpoint)) return;
    this.#shared.delete(endpoint);
    this.#post({ ring: this.#ringOf(endpoint) });
    if (this.#coming) this.#isComingKnown = true;
    else this.#rotateSoon();
  }

  close(): void {
    clearTimeout(this.#rotation);
    for (const endpoint of [...this.#greeted, this.#me]) this.#post({ ring: this.#ringOf(endpoint) });
  }

  #rotateSoon(): void {
    this.#rotation ??= setTimeout(() => this.#do(() => this.#rotate()), GATHER_MS);
  }

  async #rotate(): Promise<void> {
    const number = (Math.floor((this.#coming ?? this.#secret).number / STEPS) + 1) * STEPS;
    const secret = { number, value: newSecret() };
    this.#coming = secret;
    for (const endpoint of this.#shared.keys()) await this.#give(endpoint, secret);
    clearTimeout(this.#rotation);
    this.#rotation = setTimeout(() => {
      this.#rotation = undefined;
      this.#coming = undefined;
      this.#use(secret);
      if (this.#isComingKnown) this.#rotateSoon();
      this.#isComingKnown = false;
    }, AHEAD_MS);
  }

  #use(secret: Secret): void {
    this.#secret = secret;
    this.#post({ ring: this.#ringOf(this.#me), secret: { ...secret, isCurrent: true } });
  }

  async #give(endpoint: string, { number, value }: Secret): Promise<void> {
    const key = this.#shared.get(endpoint);
    if (!key) return;
    const iv = crypto.getRandomValues(new Uint8Array(IV_BYTES));
    const sealed = await crypto.subtle.encrypt(this.#seal(iv, this.#me, endpoint, number), key, value);
    this.#send(endpoint, { number, sealed: toText(new Uint8Array([...iv, ...new Uint8Array(sealed)])) });
  }

  /** What was meant for one can't be passed to another, nor sent back. */
  #seal(iv: Uint8Array<ArrayBuffer>, from: string, to: string, number: number): AesGcmParams {
    const additionalData = new TextEncoder().encode(JSON.stringify([from, to, number]));
    return { name: 'AES-GCM', iv, additionalData };
  }

  async #agree(endpoint: string, publicKey: Uint8Array<ArrayBuffer>): Promise<CryptoKey> {
    const theirs = await crypto.subtle.importKey('raw', publicKey, CURVE, false, []);
    const bits = await crypto.subtle.deriveBits(
      { name: 'ECDH', public: theirs },
      (await this.#own).privateKey,
      256,
    );
    const material = await crypto.subtle.importKey('raw', bits, 'HKDF', false, ['deriveKey']);
    const info = new TextEncoder().encode([this.#me, endpoint].sort().join());
    return crypto.subtle.deriveKey(
      { name: 'HKDF', hash: 'SHA-256', salt: new Uint8Array(), info },
      material,
      { name: 'AES-GCM', length: 256 },
      false,
      ['encrypt', 'decrypt'],
    );
  }

  /** This page may be in the room twice, with its screen. */
  #ringOf = (endpoint: string) => `${this.#me}/${endpoint}`;

  #post(message: RingMessage): void {
    frameWorker().postMessage(message);
  }

  /** One step after the other. */
  #do(action: () => void | Promise<void>): void {
    this.#work = this.#work.then(action).catch((error) => log.warn('a key could not be agreed on', error));
  }
}
