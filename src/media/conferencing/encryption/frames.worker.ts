import type { MediaKind } from '../types';
import { clearBytes, decryptFrame, encryptFrame } from './frameCipher';

/** What a transform is set up with. Without a key, nothing passes. */
export interface TransformOptions {
  side: 'send' | 'receive';
  kind: MediaKind;
  key: CryptoKey | null;
}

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

function transformFor({ side, kind, key }: TransformOptions): Transformer<Frame, Frame>['transform'] {
  let count = 0;
  return async (frame, controller) => {
    if (!key) return;
    const clear = clearBytes(kind, frame.type === 'key');
    try {
      frame.data =
        side === 'send'
          ? await encryptFrame(key, kind, ++count, frame.data, clear)
          : await decryptFrame(key, frame.data, clear);
      controller.enqueue(frame);
    } catch {
      // not from whom it should be: neither seen nor heard
    }
  };
}
