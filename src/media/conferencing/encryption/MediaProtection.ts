import { Platform } from '@/core/platform';
import type { PeerMessage } from '../peers/PeerChannel';
import type { MediaKind } from '../types';
import { createKey, exportKey, importKey } from './frameCipher';
import type { TransformOptions } from './frames.worker';

let worker: Worker | undefined;

/** One for the page, made when it is first needed. */
export function frameWorker(): Worker {
  worker ??= new Worker(new URL('./frames.worker.ts', import.meta.url), { type: 'module' });
  return worker;
}

/** The phone app on iOS never encrypts from end to end. */
export const canProtectMedia = (): boolean => 'RTCRtpScriptTransform' in globalThis && !Platform.isIOSApp();

/**
 * Encrypts what goes over one connection, with a key for each direction that only its two ends have. Each side
 * makes the key it sends with, and gives it to the other over their own channel.
 */
export class MediaProtection {
  readonly #transceivers: RTCRtpTransceiver[] = [];
  readonly #send: (message: PeerMessage) => void;
  readonly #onReady: () => void;
  #key: CryptoKey | undefined;
  #ready = false;

  /** `onReady`: the other side can read what this side sends. */
  constructor(send: (message: PeerMessage) => void, onReady: () => void) {
    this.#send = send;
    this.#onReady = onReady;
  }

  get ready(): boolean {
    return this.#ready;
  }

  /**
   * Takes a line of the connection as soon as it exists: browsers silently let everything through in the clear
   * when a line gets its first transform later. Until there are keys, nothing passes.
   */
  cover(transceiver: RTCRtpTransceiver): void {
    this.#transceivers.push(transceiver);
    this.#transform(transceiver, 'send', null);
    this.#transform(transceiver, 'receive', null);
  }

  /** The channel to the other side is open. */
  async opened(): Promise<void> {
    this.#key = await createKey();
    this.#send({ key: await exportKey(this.#key) });
  }

  async receive(message: Extract<PeerMessage, { key: JsonWebKey } | { keyTaken: true }>): Promise<void> {
    if ('key' in message) {
      const key = await importKey(message.key);
      for (const transceiver of this.#transceivers) this.#transform(transceiver, 'receive', key);
      this.#send({ keyTaken: true });
    } else if (this.#key && !this.#ready) {
      // once only: a second transform with the same key would count its frames from the start again
      this.#ready = true;
      for (const transceiver of this.#transceivers) this.#transform(transceiver, 'send', this.#key);
      this.#onReady();
    }
  }

  #transform(
    { sender, receiver }: RTCRtpTransceiver,
    side: TransformOptions['side'],
    key: CryptoKey | null,
  ): void {
    const kind = receiver.track.kind as MediaKind;
    const options: TransformOptions = { side, kind, key };
    const transform = new RTCRtpScriptTransform(frameWorker(), options);
    if (side === 'send') sender.transform = transform;
    else receiver.transform = transform;
  }
}
