import { Platform } from '@/core/platform';
import type { PeerMessage } from '../peers/PeerChannel';
import type { MediaKind } from '../types';
import { createKey, exportKey, importKey } from './frameCipher';
import type { TransformOptions } from './frames.worker';

interface Options {
  transceivers: ReadonlyMap<MediaKind, RTCRtpTransceiver>;
  send(message: PeerMessage): void;
  /** Stops or starts what this side sends: nothing may go out while the two change their ways. */
  onHold(): Promise<void>;
  onRelease(): void;
}

/** Frames that are under way when the sender stops. */
const LAST_FRAMES_MS = 100;

let worker: Worker | undefined;
/** One for the page, made when it is first needed. */
const frameWorker = () =>
  (worker ??= new Worker(new URL('./frames.worker.ts', import.meta.url), { type: 'module' }));

/** The iPhone app's media go through the shell, which knows no such thing. */
export const canProtectMedia = (): boolean => 'RTCRtpScriptTransform' in globalThis && !Platform.isIOSApp();

/**
 * Encrypts what goes to one other endpoint, with a key that only the two have. The key is new each time, and goes
 * over their own channel.
 */
export class MediaProtection {
  readonly #options: Options;
  #wanted = false;
  #open = false;
  #step = 0;
  #key: CryptoKey | null = null;
  #holding = false;

  constructor(options: Options) {
    this.#options = options;
  }

  /** While true, this side must not send: the other one couldn't read it, or others could. */
  get holding(): boolean {
    return this.#holding;
  }

  /** The channel to the other side is open. */
  opened(): void {
    this.#open = true;
    if (this.#wanted) this.#change();
  }

  set(wanted: boolean): void {
    if (wanted === this.#wanted) return;
    this.#wanted = wanted;
    if (this.#open) this.#change();
    else this.#holding = wanted;
  }

  async receive(message: Exclude<PeerMessage, { statistics: unknown }>): Promise<void> {
    if ('key' in message) {
      this.#transform('receive', message.key && (await importKey(message.key)));
      this.#options.send({ cipherReady: message.cipher });
    } else if (this.#holding && message.cipherReady === this.#step) {
      this.#transform('send', this.#key);
      this.#holding = false;
      this.#options.onRelease();
    }
  }

  async #change(): Promise<void> {
    const step = ++this.#step;
    this.#holding = true;
    await this.#options.onHold();
    await new Promise((resolve) => setTimeout(resolve, LAST_FRAMES_MS));
    const key = this.#wanted ? await createKey() : null;
    if (step !== this.#step) return;
    this.#key = key;
    this.#options.send({ cipher: step, key: key && (await exportKey(key)) });
  }

  #transform(side: TransformOptions['side'], key: CryptoKey | null): void {
    for (const [kind, { sender, receiver }] of this.#options.transceivers) {
      const options: TransformOptions = { side, kind, key };
      const transform = new RTCRtpScriptTransform(frameWorker(), options);
      if (side === 'send') sender.transform = transform;
      else receiver.transform = transform;
    }
  }
}
