/*
 * Checks how a chime gets from an audio element to an audio context. The stubbed element refuses
 * each `play()` with NotAllowedError, so `playSound` has to fall back, and the table varies only
 * whether `resume` ever settles.
 */
import 'fake-indexeddb/auto';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { playSound } from './playSound';

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('document', { baseURI: 'https://velmora.example/conf' });
  vi.stubGlobal('Audio', function create() {
    return { play: () => Promise.reject(new DOMException('', 'NotAllowedError')) };
  });
  vi.stubGlobal('fetch', async () => new Response('sound'));
});
afterEach(() => vi.useRealTimers());

test.each([
  ['sounds through a context where elements need a press', () => Promise.resolve(), 1],
  ['stays silent on a page that may not be heard at all', () => new Promise(() => undefined), 0],
])('a chime %s', async (_, resume, times) => {
  const start = vi.fn();
  const close = vi.fn();
  vi.stubGlobal('AudioContext', function create() {
    const source = {
      connect: () => undefined,
      onended: () => undefined,
      start() {
        start();
        // Ends the sound at once, which works because the handler is set before `start()` is
        // called.
        this.onended();
      },
    };
    return { resume, close, decodeAudioData: async () => ({}), createBufferSource: () => source };
  });
  const end = playSound('/sounds/entry.mp3', true);
  // Passes both the timer that calls `play()` and the 1,000 ms allowed for waking.
  await vi.advanceTimersByTimeAsync(2_000);
  await end;
  expect(start).toHaveBeenCalledTimes(times);
  expect(close).toHaveBeenCalled();
});
