import type { MediaKind } from '../types';
import { clearBytes, decryptFrame, encryptFrame } from './frameCipher';
import { KeyRing } from './KeyRing';

/** What a transform is set up with: one key, or the name of a ring that gets its keys later. Without, nothing passes. */
export type TransformOptions = { side: 'send' | 'receive'; kind: MediaKind } & (
  | { key: CryptoKey | null }
  | { ring: string }
);

/** Puts a secret on a ring, or with none takes the ring away. */
export interface RingMessage {
  ring: string;
  secret?: { number: number; value: ArrayBuffer; isCurrent: boolean };
}

const rings = new Map<string, KeyRing>();
function ringOf(name: string): KeyRing {
  const ring = rings.get(name) ?? new KeyRing();
  rings.set(name, ring);
  return ring;
}

addEventListener('message', ({ data }: MessageEvent<RingMessage>) => {
  const { ring, secret } = data;
  if (secret) ringOf(ring).add(secret.number, secret.value, secret.isCurrent);
  else rings.delete(ring);
});

type Frame = (RTCEncodedVideoFrame | RTCEncodedAudioFrame) & { type?: string };
interface TransformEvent extends Event {
  transformer: {
    options: TransformOptions;
    readable: ReadableStream<Frame>;
    writable: WritableStream<Frame>;
  };
}

addEventListener('rtctransform', (event) => {
  const { options, readable, writable } = (event as TransformEvent).transformer;
  readable
    .pipeThrough(new TransformStream<Frame, Frame>({ transform: transformFor(options) }))
    .pipeTo(writable)
    .catch(() => undefined); // the connection was closed
});

function transformFor(options: TransformOptions): Transformer<Frame, Frame>['transform'] {
  const { kind } = options;
  const change = 'ring' in options ? byRing(options) : byKey(options);
  return async (frame, controller) => {
    try {
      const data = await change(frame.data, clearBytes(kind, frame.type === 'key'));
      if (!data) return;
      frame.data = data;
      controller.enqueue(frame);
    } catch {
      // not from whom it should be: neither seen nor heard
    }
  };
}

type Change = (frame: ArrayBuffer, clear: number) => Promise<ArrayBuffer | undefined>;

function byKey({ side, kind, key }: Extract<TransformOptions, { key: unknown }>): Change {
  let count = 0;
  return async (frame, clear) => {
    if (!key) return undefined;
    return side === 'send' ? encryptFrame(key, kind, ++count, frame, clear) : decryptFrame(key, frame, clear);
  };
}

function byRing({ side, kind, ring: name }: Extract<TransformOptions, { ring: string }>): Change {
  return (frame, clear) => {
    const ring = ringOf(name);
    return side === 'send' ? ring.seal(kind, frame, clear) : ring.open(frame, clear);
  };
}
